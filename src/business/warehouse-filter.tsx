import { useWarehouses, warehouseOptions } from '@/data';
import { PickerField } from '@/ui';

type WarehouseFilterProps = {
  value: string | null;
  onChange: (warehouseId: string | null) => void;
  placeholder?: string;
};

/** Narrows down what a screen shows to one of the warehouses in use; without a choice it shows all. */
export function WarehouseFilter(filter: WarehouseFilterProps) {
  const warehouses = useWarehouses();
  return (
    <PickerField
      label="Depo"
      allowClear
      options={warehouseOptions(warehouses.data)}
      source={warehouses}
      {...filter}
    />
  );
}
