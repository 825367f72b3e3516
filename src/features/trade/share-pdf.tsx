import { useState } from 'react';
import { finance, type TradeDocument, useQuery } from '@/data';
import { writeTemporaryFile } from '@/devices/files';
import { shareFile } from '@/devices/share-file';
import type { TradeDocumentKind } from '@/domain';
import { type ActionState, Button, PickerField } from '@/ui';
import { type PrintTemplate, templates } from './templates-api';

/** Stands for the layout that needs no template. */
const CLASSIC = { value: '', label: 'Klasik düzen' };

type SharePdfProps = { document: TradeDocument; action: ActionState };

/** Offers the document to other apps, in the layout that the user picks. */
export function SharePdf({ document, action }: SharePdfProps) {
  const { id, kind, documentNumber } = document;
  const { data = [] } = useQuery('document-templates', templates.forPrint, { staleMs: 60_000 });
  const [chosen, setChosen] = useState<string>();
  const offered = data.filter(({ kinds }) => kinds.length === 0 || kinds.includes(kind));
  const templateId = chosen ?? defaultTemplate(offered, kind)?.id ?? CLASSIC.value;

  const share = async () => {
    const pdf = await finance.trade.pdf(id, templateId || undefined);
    await shareFile(await writeTemporaryFile(pdf, `${documentNumber}.pdf`), 'application/pdf');
  };
  return (
    <>
      {offered.length > 0 && (
        <PickerField
          label="Yazdırma şablonu"
          options={[
            CLASSIC,
            ...offered.map(({ id: value, name, isDefault }) => ({
              value,
              label: isDefault ? `${name} (varsayılan)` : name,
            })),
          ]}
          value={templateId}
          onChange={setChosen}
        />
      )}
      <Button
        label="PDF paylaş"
        variant="secondary"
        loading={action.busy === 'pdf'}
        onPress={() => action.run('pdf', share, { fallback: 'PDF oluşturulamadı.' })}
      />
    </>
  );
}

/** A default for the kind goes before one for all kinds. */
function defaultTemplate(offered: readonly PrintTemplate[], kind: TradeDocumentKind) {
  const defaults = offered.filter(({ isDefault }) => isDefault);
  return defaults.find(({ kinds }) => kinds.includes(kind)) ?? defaults[0];
}
