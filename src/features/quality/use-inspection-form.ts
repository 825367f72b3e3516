/*
 * Runs the form that decides an inspection. It starts with everything accepted and nothing
 * rejected; from then on a change of the rejected quantity carries the accepted one along. On
 * saving, the values become a request in which both quantities add up to the total again, and the
 * quality API sends it.
 */
import { changeLine } from '@/business/lines/lines';
import { useWarehouses, warehouseOptions } from '@/data';
import { type DecimalString, qualityInspectionDecideSchema } from '@/domain';
import { roundHalfUp } from '@/lib';
import { useForm } from '@/ui';
import { type Inspection, quality } from './quality-api';
import { inspectedQuantity } from './quantities';

/** What was found for one criterion. */
type Result = { key: string; value: DecimalString; passed: boolean | null };

type Values = {
  results: readonly Result[];
  acceptedQuantity: DecimalString;
  rejectedQuantity: DecimalString;
  quarantineWarehouseId: string;
  note: string;
};

/** Quantities that differ by less are the same. */
const TOLERANCE = 0.0005;

/** Holds what was measured and how much is accepted, until the inspection is decided. */
export function useInspectionForm(id: string, { quantity, warehouseId, results }: Inspection) {
  const warehouses = useWarehouses();
  // Rejected goods can't be moved to the warehouse they are already in, so it isn't offered. Stays
  // undefined until the warehouses have loaded.
  const others = warehouses.data?.filter((warehouse) => warehouse.id !== warehouseId);
  const total = Number(quantity);
  // Rounds after subtracting, which also removes the noise of binary fractions: of 10, with 2.346
  // rejected, 7.654 remains.
  const restOf = (rejected: DecimalString) => String(roundHalfUp(total - Number(rejected), 3));
  const initialValues: Values = {
    results: results.map((_, index) => ({ key: String(index), value: '', passed: null })),
    acceptedQuantity: inspectedQuantity(quantity),
    rejectedQuantity: '0',
    quarantineWarehouseId: '',
    note: '',
  };
  const form = useForm({
    initialValues,
    choices: { quarantineWarehouseId: warehouseOptions(others) },
    schema: qualityInspectionDecideSchema,
    // Works the accepted quantity out from the rejected one instead of reading its field: of 10,
    // with 2.3456 typed as rejected, 2.346 and 7.654 are sent. A warehouse chosen earlier is
    // dropped when nothing is rejected after all.
    toRequest: (values) => ({
      results: values.results.map(({ value, passed }, index) => ({
        index,
        value,
        passed,
      })),
      // Both rounded by themselves could come to more than there is.
      acceptedQuantity: restOf(inspectedQuantity(values.rejectedQuantity)),
      rejectedQuantity: inspectedQuantity(values.rejectedQuantity),
      quarantineWarehouseId: Number(values.rejectedQuantity) > 0 ? values.quarantineWarehouseId : '',
      note: values.note,
    }),
    submit: (request) => quality.decide(id, request),
    success: ({ transferNumber }) =>
      transferNumber ? `Karar kaydedildi; red miktarı ${transferNumber} ile aktarıldı.` : 'Karar kaydedildi.',
    fallback: 'Karar kaydedilemedi.',
  });

  // A blank text counts as 0. A text that is no number gives NaN, which makes both isRejecting and
  // addsUp false.
  const rejected = Number(form.values.rejectedQuantity);
  return {
    form,
    warehouses,
    isRejecting: rejected > 0,
    addsUp: Math.abs(Number(form.values.acceptedQuantity) + rejected - total) < TOLERANCE,
    // The key is the row's starting position as text, so '0' stands for the first criterion.
    changeResult: (key: string, changes: Partial<Result>) =>
      form.setValues(({ results }) => ({ results: changeLine<Result>(key, () => changes)(results) })),
    /** What isn't rejected is accepted. */
    reject(rejectedQuantity: DecimalString) {
      // Of 10, a rejected '4' sets the accepted quantity to '6'. With '12' the accepted quantity
      // stays as it was instead of falling to -2, and the mismatch is left for addsUp to show.
      const isPart = Number(rejectedQuantity) >= 0 && Number(rejectedQuantity) <= total;
      form.setValues({
        rejectedQuantity,
        ...(isPart && { acceptedQuantity: restOf(rejectedQuantity) }),
      });
    },
  };
}
