/*
 * Shows the set-up steps that are done on other screens: a text, a button that leads there and,
 * for some, a second button that accepts things as they are. The contents come from a table by
 * step key, and a single component draws them all. Going to the screen stores nothing here; only
 * the acknowledgement is sent to the service.
 */
import type { SetupStepKey } from '@/domain';
import { type Address, useWayTo } from '@/shell/screens/can-open';
import { acknowledgeSetupStep } from '@/shell/setup-status';
import { Button, Muted, Notice, useLocalAction } from '@/ui';

type Link = {
  about: string;
  label: string;
  href: Address;
  /** For whoever wants nothing changed there. */
  acknowledgement?: string;
};

/**
 * Not every step has an entry. `product` and `team` have no acknowledgement, so they offer no way
 * to be finished from here.
 */
const LINKS: Readonly<Partial<Record<SetupStepKey, Link>>> = {
  layout: {
    about: "Menü rengi, köşe stili ve içerik genişliği Kişiselleştirme › Yerleşim'de.",
    label: 'Yerleşimi aç',
    href: '/settings/customization',
    acknowledgement: 'Varsayılan yerleşim uygun',
  },
  modules: {
    about: "Kullanmadığınız modülleri kapatın; menülerden kalkar. Kişiselleştirme › Modüller'de.",
    label: 'Modülleri aç',
    href: '/settings/customization',
    acknowledgement: 'Tüm modüller açık kalsın',
  },
  product: {
    about:
      'Ürün kartında birim, vergi oranı ve fiyat gibi alanlar bulunur; ürün formunda ekleyin. Kaydettiğinizde bu adım kendiliğinden tamamlanır.',
    label: 'Ürün ekle',
    href: '/inventory/products/new',
  },
  team: {
    about:
      'Ekip arkadaşlarınızı web veya masaüstünde Ayarlar › Kullanıcılar’dan e-postayla davet edin. Kullanıcılar ekranı kimlerin katıldığını gösterir.',
    label: 'Kullanıcı davet et',
    href: '/settings/users',
  },
  numbering: {
    about:
      "Fatura, irsaliye ve cari kodlarının ön eki ve hane sayısı Kişiselleştirme › Belge numaraları'nda.",
    label: 'Belge numaralarını aç',
    href: '/settings/customization',
    acknowledgement: 'Varsayılan numaralar uygun',
  },
};

/** A step that is done on a screen of its own, or by leaving things there as they are. */
export function LinkStep({ step }: { step: SetupStepKey }) {
  // For a step without an entry this is undefined, and nothing is drawn. The hooks sit in
  // `LinkEditor`, so they don't run in that case.
  const link = LINKS[step];
  return link && <LinkEditor step={step} {...link} />;
}

type LinkEditorProps = Link & { step: SetupStepKey };

function LinkEditor({ step, about, label, href, acknowledgement }: LinkEditorProps) {
  // Can come back empty, in which case the button is left out and the text still tells where to
  // go.
  const open = useWayTo()(href);
  // `busy` is null while nothing runs. An error shows below the buttons, which stay in place for
  // another try.
  const { busy, error, run } = useLocalAction();
  return (
    <>
      <Muted>{about}</Muted>
      {open && <Button label={label} variant="secondary" onPress={open} />}
      {acknowledgement && (
        <Button
          label={acknowledgement}
          variant="secondary"
          loading={busy !== null}
          onPress={() => run('acknowledge', () => acknowledgeSetupStep(step))}
        />
      )}
      {error && <Notice tone="error">{error}</Notice>}
    </>
  );
}
