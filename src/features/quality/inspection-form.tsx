/*
 * Lets the user judge the criteria of an open inspection and split its quantity into accepted and
 * rejected. State and rules come from `useInspectionForm`; this component lays them out and passes
 * changes back. Measured values go through `criterionPassed` on each render, so the verdict
 * follows the typing before anything is saved. The save button stays disabled until the two
 * quantities add up.
 */
import { useRef } from 'react';
import { Permission, type QueryResult, usePermissions } from '@/data';
import type { ScrollView } from '@/design-system';
import { criterionPassed } from '@/domain';
import {
  Button,
  ChoiceChips,
  DecimalField,
  FieldRow,
  FormBody,
  FormError,
  Notice,
  Panel,
  PickerField,
  pullToRefresh,
  qty,
  RecordHead,
  RefreshError,
  Screen,
  SectionTitle,
  TextField,
  useFormGuard,
} from '@/ui';
import { headOf, InspectionFacts, Verdict } from './inspection-facts';
import type { Inspection } from './quality-api';
import { useInspectionForm } from './use-inspection-form';

/**
 * The keys are what the chips hand back: `passed` becomes true and `failed` false. A result of
 * null selects neither, so a criterion not yet judged doesn't look failed.
 */
const VERDICTS = { passed: 'Uygun', failed: 'Uygunsuz' };

type InspectionFormProps = { id: string; inspection: Inspection; query: QueryResult<Inspection> };

/** Records what was found, and how much of the goods is accepted. */
export function InspectionForm({ id, inspection, query }: InspectionFormProps) {
  // `reject` replaces the usual change handler of the rejected field, as it also sets the accepted
  // quantity: of 60, rejecting 2,5 leaves 57,5. Rejecting 61 can't add up, which shows the notice
  // and blocks saving.
  const { form, warehouses, isRejecting, addsUp, changeResult, reject } = useInspectionForm(id, inspection);
  // Without this permission the quarantine field stays hidden even when goods are rejected; the
  // save button doesn't depend on it.
  const mayTransfer = usePermissions().can(Permission.STOCK_TRANSFER);
  // The screen and the form body get the same ref, so both work on one scroll view.
  const scrollRef = useRef<ScrollView>(null);
  useFormGuard(form);
  return (
    <Screen
      head={<RecordHead {...headOf(inspection)} />}
      {...pullToRefresh(query)}
      scrollRef={scrollRef}
      footer={
        <>
          <FormError form={form} />
          <Button label="Kararı kaydet" loading={form.busy} disabled={!addsUp} onPress={form.save} />
        </>
      }
    >
      {query.error && <RefreshError message={query.error} onRetry={query.refresh} />}
      <InspectionFacts inspection={inspection} />
      <FormBody form={form} scrollRef={scrollRef}>
        {inspection.results.length > 0 && <SectionTitle>Kriterler</SectionTitle>}
        {form.values.results.map(({ key, value, passed }, index) => {
          // Form rows and the inspection's results are matched by position, so both have to keep
          // the same order. A row without a counterpart is left out.
          const criterion = inspection.results[index];
          if (!criterion) return null;
          return (
            <Panel key={key}>
              <Verdict criterion={criterion} passed={criterionPassed(criterion, value, passed)} />
              {criterion.kind === 'MEASURE' ? (
                <DecimalField
                  label={`${criterion.name} değeri`}
                  signed
                  value={value}
                  onChange={(measured) => changeResult(key, { value: measured })}
                  error={form.errorOf(key, 'value')}
                />
              ) : (
                <ChoiceChips
                  label={criterion.name}
                  labels={VERDICTS}
                  value={passed === null ? null : passed ? 'passed' : 'failed'}
                  onChange={(verdict) => changeResult(key, { passed: verdict === 'passed' })}
                />
              )}
            </Panel>
          );
        })}
        <SectionTitle>Karar</SectionTitle>
        <FieldRow>
          <DecimalField label="Kabul edilen" selectTextOnFocus {...form.field('acceptedQuantity')} />
          <DecimalField
            label="Reddedilen"
            selectTextOnFocus
            {...form.field('rejectedQuantity')}
            onChange={reject}
          />
        </FieldRow>
        {!addsUp && <Notice tone="warning">{`Kabul + red, ${qty(inspection.quantity)} olmalı.`}</Notice>}
        {isRejecting && mayTransfer && (
          <PickerField
            label="Red miktarını aktar (karantina)"
            placeholder="Aktarma"
            allowClear
            source={warehouses}
            {...form.choice('quarantineWarehouseId')}
          />
        )}
        <TextField label="Not" multiline maxLength={1000} {...form.field('note')} />
      </FormBody>
    </Screen>
  );
}
