import { inventory, type VehicleStockCheckLine } from '@/data';
import { updateVehicleStockCheckLineRequestSchema } from '@/domain';
import { DecimalField, FormSheet, joinTexts, Muted, qty, useForm } from '@/ui';

type QuantitySheetProps = {
  checkId: string;
  line: VehicleStockCheckLine;
  /** Goes on once the service has every scan, as those would add to what is typed. */
  settle: () => Promise<void>;
  onClose: () => void;
};

/** Takes how many there are of a product, for boxes and for what is counted by hand. */
export function QuantitySheet({ checkId, line, settle, onClose }: QuantitySheetProps) {
  const form = useForm({
    initialValues: { countedQuantity: line.countedQuantity },
    schema: updateVehicleStockCheckLineRequestSchema,
    validate: ({ countedQuantity }) => ({
      countedQuantity: !countedQuantity && 'Miktarı yazın; ürün yoksa 0 girin.',
    }),
    submit: async (request) => {
      await settle();
      await inventory.vehicleStockChecks.updateLine(checkId, line.id, request);
    },
    fallback: 'Miktar kaydedilemedi.',
  });
  return (
    <FormSheet title={line.productName} form={form} onClose={onClose}>
      <Muted>
        {joinTexts(`Beklenen ${qty(line.expectedQuantity)}`, `Sayılan ${qty(line.countedQuantity)}`)}
      </Muted>
      <DecimalField label="Sayılan miktar" required selectTextOnFocus {...form.field('countedQuantity')} />
    </FormSheet>
  );
}
