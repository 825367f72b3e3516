/*
 * Posts a document's lines as a template for its kind and account. toTemplateLine reduces the
 * lines first, so prices arrive in the document's currency, and useAction gets the query keys to
 * invalidate with the messages to show.
 */
import type { TradeDocument } from '@/data';
import { Button, useAction } from '@/ui';
import { toTemplateLine } from './template-line';
import { LINE_TEMPLATE_KEYS, templates } from './templates-api';

type StoreTemplateButtonProps = { document: TradeDocument };

/** Keeps the lines of a document for new ones. */
export function StoreTemplateButton({ document }: StoreTemplateButtonProps) {
  const { busy, run } = useAction();
  const { kind, currentAccountId, currentAccountName, documentNumber, notes, lines } = document;
  // The name is cut at 120 characters, so a very long account name costs the document number its
  // end.
  const store = () =>
    run(
      'store-template',
      () =>
        templates.storeLines({
          name: `${currentAccountName} · ${documentNumber}`.slice(0, 120),
          kind,
          currentAccountId,
          notes,
          lines: lines.map(toTemplateLine),
        }),
      {
        invalidate: [LINE_TEMPLATE_KEYS],
        success: 'Şablon kaydedildi; yeni belgede "Şablondan doldur" ile kullanabilirsiniz.',
        fallback: 'Şablon kaydedilemedi.',
      },
    );
  // The key compared here must equal the one given to run, or the button never shows as loading.
  return (
    <Button
      label="Şablon olarak kaydet"
      variant="secondary"
      loading={busy === 'store-template'}
      onPress={store}
    />
  );
}
