/*
 * Supplies the empty values of a new warehouse and the inputs bound to them, asking of a form
 * nothing but its `field` method.
 */
import { CodeField, type Form, TextField, Toggle } from '@/ui';

export const newWarehouse = { code: '', name: '', city: '', isMain: false };

export const WarehouseFields = ({ form }: { form: Pick<Form<typeof newWarehouse>, 'field'> }) => (
  <>
    <CodeField label="Kod" required maxLength={30} {...form.field('code')} />
    <TextField label="Ad" required maxLength={150} {...form.field('name')} />
    <TextField label="Şehir" maxLength={100} {...form.field('city')} />
    <Toggle label="Ana depo" {...form.field('isMain')} />
  </>
);
