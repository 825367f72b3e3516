import { CodeField, type Form, TextField, Toggle } from '@/ui';

export const newWarehouse = { code: '', name: '', city: '', isMain: false };

/** Stock, movements and counts bear the names of the warehouses. */
export const CHANGED_BY_WAREHOUSES = ['ref:warehouses:', 'inv:'];

export const WarehouseFields = ({ form }: { form: Pick<Form<typeof newWarehouse>, 'field'> }) => (
  <>
    <CodeField label="Kod" required maxLength={30} {...form.field('code')} />
    <TextField label="Ad" required maxLength={150} {...form.field('name')} />
    <TextField label="Şehir" maxLength={100} {...form.field('city')} />
    <Toggle label="Ana depo" {...form.field('isMain')} />
  </>
);
