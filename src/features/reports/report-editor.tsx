/*
 * Lets a user build, change and save a custom report while its result is shown beneath. One form
 * holds all the values; the settings and the save buttons read it from a context, while the
 * preview gets a deferred copy. Saving depends on ownership: an owner updates the report or saves
 * it under a new record, and anybody else creates a copy. Values are checked by hand first and by
 * the schema after that.
 */
import { createContext, useContext, useDeferredValue, useState } from 'react';
import { finance } from '@/data';
import { Button } from '@/design-system';
import { type CustomReport, customReportUpsertSchema, type ReportSourceDefinition } from '@/domain';
import {
  ButtonRow,
  Chip,
  ChipRow,
  FormBody,
  FormError,
  NOT_A_NUMBER,
  useAction,
  useEditForm,
  useSaveAndLeave,
  VersionConflict,
} from '@/ui';
import { type EditorValues, isRebuilt, newValues, toRequest, toValues } from './editor-values';
import { ReportPreview } from './report-preview';
import { ReportSettings } from './report-settings';

/** What a report is refused for before it is sent. */
const errorsIn = ({ name, spec }: EditorValues) => ({
  name: !name.trim() && 'Rapora bir ad verin.',
  spec: spec.filters.some(({ value }) => value === NOT_A_NUMBER) && 'Filtreye geçerli bir sayı girin.',
});

/**
 * The constant assertion keeps the path a template type instead of a plain string.
 */
const pageOf = ({ id }: CustomReport) => `/reports/builder/${id}` as const;

/**
 * Joins the three cases of a new report, an own one and somebody else's in one form. Its dirty
 * flag is stricter than that of the edit form: a change of view type or chart alone doesn't count.
 */
function useReportForm(
  report: CustomReport | null,
  sources: readonly ReportSourceDefinition[],
  template?: string,
) {
  // Somebody else's report still fills the form, but isn't handed over as the record. Without a
  // record there is nothing to update, so saving creates a new report.
  const own = report?.isOwner ? report : null;
  // A new report starts from the first source, or from a fixed one if the list is empty.
  const initialValues = report ? toValues(report) : newValues(sources[0]?.id ?? 'trade_lines', template);
  const form = useEditForm({
    record: own,
    query: own && finance.reportBuilder.report(own.id),
    initialValues,
    toValues,
    schema: customReportUpsertSchema,
    toRequest,
    validate: errorsIn,
    create: finance.reportBuilder.create,
    // Answers with the record as it was before the update; the reply of the service isn't used.
    async update(request, stored) {
      await finance.reportBuilder.update(stored.id, request);
      return stored;
    },
    success: (_, { name }) => `"${name.trim()}" kaydedildi.`,
    fallback: 'Kaydedilemedi.',
  });
  // Who only looks at a report in another view leaves it without a question.
  return { ...form, dirty: form.dirty && isRebuilt(initialValues, form.values) };
}

type ReportForm = ReturnType<typeof useReportForm>;
type Editor = { form: ReportForm; sources: readonly ReportSourceDefinition[]; isNew: boolean };

/**
 * Null outside an editor. Both readers draw nothing then, but only after their hooks have run,
 * since hooks must be called in the same order each time.
 */
const EditorContext = createContext<Editor | null>(null);

type ReportEditorProps = {
  sources: readonly ReportSourceDefinition[];
  /** None for a new one. */
  report: CustomReport | null;
  template?: string;
};

/** Builds a report, with its result below. */
export function ReportEditor({ sources, report, template }: ReportEditorProps) {
  const form = useReportForm(report, sources, template);
  const { setValues } = form;
  // Whoever types sees each letter at once; the preview follows when there is time.
  const previewed = useDeferredValue(form.values);
  // The context carries the live form and the preview the deferred values. Settings and buttons
  // sit inside the preview, yet read the context, so they don't lag behind the typing.
  return (
    <EditorContext value={{ form, sources, isNew: report === null }}>
      <ReportPreview
        values={previewed}
        onChange={setValues}
        header={<Settings />}
        footer={<SaveButtons report={report} />}
      />
    </EditorContext>
  );
}

/** Reads the form by itself, so that a keystroke draws the settings alone. */
function Settings() {
  const editor = useContext(EditorContext);
  // Open at first for a new report and closed for one that exists. This only sets the start;
  // afterwards the chip decides.
  const [isOpen, setOpen] = useState(editor?.isNew ?? true);
  if (!editor) return null;
  const { form, sources } = editor;
  // What a save was refused for can only be put right in sight.
  const isShown = isOpen || form.fieldErrors.length > 0;
  return (
    <>
      <ChipRow role="group" label="Ayarlar">
        <Chip
          label={isShown ? 'Ayarları gizle' : 'Raporu düzenle'}
          selected={isShown}
          onPress={() => setOpen(!isOpen)}
        />
      </ChipRow>
      <VersionConflict conflict={form.conflict} />
      {isShown && (
        <FormBody form={form}>
          <ReportSettings form={form} sources={sources} />
        </FormBody>
      )}
    </>
  );
}

/**
 * An owner gets two buttons, one for a copy and one for the report itself. Others get a single
 * one, where the normal save already creates a report, and then go to its page.
 */
function SaveButtons({ report }: { report: CustomReport | null }) {
  const editor = useContext(EditorContext);
  const { run, busy } = useAction();
  // Called before the check for a missing editor, with a form that has nothing unsaved in that
  // case.
  const saveAndLeave = useSaveAndLeave(editor?.form ?? { dirty: false });
  if (!editor) return null;
  const { form } = editor;

  // Goes round the form's own save, which would update the owner's report. The checks that the
  // form would have made are therefore repeated here.
  const saveCopy = async () => {
    const { name, spec } = errorsIn(form.values);
    // The missing name is reported before a bad filter. Null clears the message of an earlier
    // attempt once both are in order.
    form.setError(name || spec || null);
    // Nothing was saved, so there is no new report whose page could be opened.
    if (name || spec) return undefined;
    // The schema is applied inside the function, so that a refusal arises while the action runs
    // and not before it.
    const copy = () => finance.reportBuilder.create(customReportUpsertSchema.parse(toRequest(form.values)));
    return run('copy', copy, { fallback: 'Kaydedilemedi.' });
  };
  return (
    <>
      <FormError form={{ ...form, error: form.error && (form.fieldErrors[0]?.message ?? form.error) }} />
      {report?.isOwner ? (
        <ButtonRow>
          <Button
            label="Farklı kaydet"
            variant="secondary"
            loading={busy === 'copy'}
            disabled={form.busy}
            onPress={() => saveAndLeave(saveCopy, pageOf)}
          />
          <Button label="Kaydet" loading={form.busy} onPress={form.save} />
        </ButtonRow>
      ) : (
        <Button
          label={report ? 'Kopyasını kaydet' : 'Kaydet'}
          loading={form.busy}
          onPress={() => saveAndLeave(form.save, ({ saved }) => pageOf(saved))}
        />
      )}
    </>
  );
}
