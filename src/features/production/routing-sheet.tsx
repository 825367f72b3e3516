/*
 * Edits the production steps of one recipe in a form sheet. The stored routing is turned into
 * lines with text fields, bindLines connects those to the list, and on saving the filled steps go
 * back as a whole through capacityApi.updateRouting. A routing without steps opens with one blank
 * step, so there is something to type into at once.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine, bindLines, newLineKey, storedLines } from '@/business/lines/lines';
import { routingUpsertSchema } from '@/domain';
import {
  Button,
  DecimalField,
  FieldRow,
  FormSheet,
  joinTexts,
  PickerField,
  TextField,
  useEditForm,
} from '@/ui';
import { capacityApi, type Routing, type WorkCenter } from './capacity-api';
import { minutesText } from './texts';

/**
 * Minutes are kept as text while they are edited, because the decimal fields work on text; the key
 * identifies a line even while its name is empty.
 */
type Step = { key: string; workCenterId: string; name: string; setupMinutes: string; runMinutes: string };

/**
 * Setup starts at zero, but the run time starts empty, so the user has to think of it.
 */
const newStep = (workCenterId: string, key: string): Step => ({
  key,
  workCenterId,
  name: '',
  setupMinutes: '0',
  runMinutes: '',
});

/**
 * Only the name decides: a step with a center and minutes but no name still counts as blank.
 */
const isBlank = ({ name }: Step) => name.trim() === '';

type RoutingSheetProps = {
  routing: Routing;
  /** All of them, also those that are no longer in use. */
  workCenters: readonly WorkCenter[];
  /** Where new steps take place until the user chooses. */
  usualCenterId: string;
  onClose: () => void;
};

export function RoutingSheet({ routing, workCenters, usualCenterId, onClose }: RoutingSheetProps) {
  const { bomId, bomName, productCode } = routing;
  // The fixed key is enough for this single first step; those added later get theirs from
  // newLineKey.
  const steps: readonly Step[] = [newStep(usualCenterId, 'first')];
  const form = useEditForm({
    record: routing,
    query: capacityApi.routing(bomId),
    initialValues: { steps },
    // Stored minutes are numbers and become text here. An empty routing falls back to the blank
    // first step.
    toValues: (stored) => ({
      steps:
        stored.steps.length === 0
          ? steps
          : storedLines(
              stored.steps.map(({ setupMinutes, runMinutes, ...step }) => ({
                ...step,
                setupMinutes: String(setupMinutes),
                runMinutes: String(runMinutes),
              })),
              ({ name }) => name,
            ),
    }),
    schema: routingUpsertSchema,
    // Blank steps are left out of the request, so an added step that nobody filled in isn't
    // stored.
    toRequest: (values) => ({
      steps: values.steps.filter((step) => !isBlank(step) && step.workCenterId),
    }),
    submit: (request) => capacityApi.updateRouting(bomId, request),
    success: 'Rota kaydedildi.',
    fallback: 'Rota kaydedilemedi.',
  });
  const lines = bindLines(form, 'steps');
  /** The centers in use, and that of the step itself. */
  const centersFor = ({ workCenterId }: Step) =>
    workCenters.flatMap(({ id, code, name, active }) =>
      active || id === workCenterId ? [{ value: id, label: joinTexts(code, name) }] : [],
    );

  return (
    <FormSheet title={`${bomName} (${productCode})`} form={form} onClose={onClose}>
      <LineList
        {...lines}
        isBlank={isBlank}
        heading={(_, position) => `Adım ${position * 10}`}
        summary={({ name, workCenterId, runMinutes }, position) => ({
          title: joinTexts(position * 10, name),
          detail: workCenters.find(({ id }) => id === workCenterId)?.name,
          value: minutesText(runMinutes || 0),
        })}
        removeText="Adımı kaldır"
      >
        {(step, { field }) => (
          <>
            <TextField label="Operasyon" maxLength={120} {...field('name')} />
            <PickerField label="İstasyon" options={centersFor(step)} {...field('workCenterId')} />
            <FieldRow>
              <DecimalField label="Hazırlık (dk)" selectTextOnFocus {...field('setupMinutes')} />
              <DecimalField label="Birim süre (dk)" selectTextOnFocus {...field('runMinutes')} />
            </FieldRow>
          </>
        )}
      </LineList>
      <Button
        label="Adım ekle"
        variant="secondary"
        disabled={!usualCenterId}
        onPress={() => lines.updateLines(addLine(newStep(usualCenterId, newLineKey())))}
      />
    </FormSheet>
  );
}
