/*
 * Lets the user pick a print layout and shares the PDF made with it. The offered templates are
 * those that fit the document's kind, with the classic layout put first. Until the user picks, a
 * default template decides, and sharing fetches the PDF before handing it to the device.
 */
import { useState } from 'react';
import { finance, type TradeDocument } from '@/data';
import { shareFile } from '@/devices/share';
import type { TradeDocumentKind } from '@/domain';
import { Button, PickerField, useAction } from '@/ui';
import type { PrintTemplate } from './templates-api';

/** Stands for the layout that needs no template. */
const CLASSIC = { value: '', label: 'Klasik düzen' };

type SharePdfProps = { document: TradeDocument; templates?: readonly PrintTemplate[] };

/** Offers the document to other apps, in the layout that the user picks. */
export function SharePdf({ document, templates = [] }: SharePdfProps) {
  const { busy, run } = useAction();
  const { id, kind, documentNumber } = document;
  const offered = templates.filter(({ kinds }) => kinds.length === 0 || kinds.includes(kind));
  const options = [CLASSIC, ...offered.map(toOption)];
  // Stays undefined until the user picks, which keeps "nothing chosen" apart from choosing the
  // classic layout.
  const [chosen, setChosen] = useState<string>();
  const choice = options.find(({ value }) => value === chosen);
  // A chosen classic layout must not fall back to the default, and ?? moves on only for null or
  // undefined.
  const templateId = choice?.value ?? defaultTemplate(offered, kind)?.id ?? CLASSIC.value;

  const share = async () => {
    await shareFile(`${documentNumber}.pdf`, await finance.trade.pdf(id, templateId || undefined));
  };
  return (
    <>
      {offered.length > 0 && (
        <PickerField label="Yazdırma şablonu" options={options} value={templateId} onChange={setChosen} />
      )}
      <Button
        label="PDF paylaş"
        variant="secondary"
        loading={busy === 'pdf'}
        onPress={() => run('pdf', share, { fallback: 'PDF oluşturulamadı.' })}
      />
    </>
  );
}

const toOption = ({ id, name, isDefault }: PrintTemplate) => ({
  value: id,
  label: isDefault ? `${name} (varsayılan)` : name,
});

/** A default for the kind goes before one for all kinds. */
function defaultTemplate(offered: readonly PrintTemplate[], kind: TradeDocumentKind) {
  const defaults = offered.filter(({ isDefault }) => isDefault);
  // What is left here fits the kind, so a default that doesn't name it is one for all kinds.
  // Without defaults the result is undefined.
  return defaults.find(({ kinds }) => kinds.includes(kind)) ?? defaults[0];
}
