/*
 * Loads the line templates of a kind and hands the picked one to onChoose. The field is absent
 * while the list is empty or still loading.
 */
import { toOptions, useQuery } from '@/data';
import type { TradeDocumentKind } from '@/domain';
import { joinTexts, PickerField, useHoldSave } from '@/ui';
import { type LineTemplate, templates } from './templates-api';

type TemplateFieldProps = {
  kind: TradeDocumentKind;
  /**
   * The promise must last until the filling is done, because the hold on saving ends with it.
   */
  onChoose: (template: LineTemplate) => Promise<void>;
};

/** Fills the document from a template. It keeps no choice: the same one may be taken again. */
export function TemplateField({ kind, onChoose }: TemplateFieldProps) {
  const { data = [] } = useQuery(templates.forLines(kind));
  const holdSave = useHoldSave();
  if (data.length === 0) return null;
  return (
    <PickerField
      label="Şablondan doldur"
      placeholder="Şablon seçin"
      value={null}
      options={toOptions(data, ({ name, currentAccountName }) => joinTexts(name, currentAccountName))}
      onChange={(chosen) => {
        const template = data.find(({ id }) => id === chosen);
        // holdSave() is called at once; what it returns runs when the promise settles, even on
        // failure.
        if (template) void onChoose(template).finally(holdSave());
      }}
    />
  );
}
