/*
 * Supplies the starting values and the inputs for the despatch part of an e-document. despatchNow
 * takes date and time from one Date, the time cut to its first five characters, so "14:05:09
 * GMT+0300" gives "14:05". Its keys are also the field names that DespatchFields accepts, so a new
 * input needs a starting value there first.
 */
import { CodeField, DateField, FieldMessage, FieldRow, TextField, TimeField, todayIso } from '@/ui';
import { type BlockProps, blockFields, digits } from './block-fields';

/** Goods leave at this moment, unless the user says otherwise. */
export const despatchNow = (now = new Date()) => ({
  despatchDate: todayIso(now),
  despatchTime: now.toTimeString().slice(0, 'SS:DD'.length),
  plate: '',
  driverFirstName: '',
  driverFamilyName: '',
  driverTckn: '',
  carrierName: '',
  carrierTaxId: '',
});

/** When goods leave, and who takes them. */
export function DespatchFields(block: BlockProps<keyof ReturnType<typeof despatchNow>>) {
  // Binds an input to the block's value by name. The optional second argument rewrites what is
  // typed, as with the plate's capitals.
  const text = blockFields(block);
  return (
    <>
      <FieldRow>
        <DateField label="Sevk tarihi" required {...text('despatchDate')} />
        <TimeField label="Sevk saati (SS:DD)" required {...text('despatchTime')} />
      </FieldRow>
      <CodeField label="Araç plakası" maxLength={20} {...text('plate', (plate) => plate.toUpperCase())} />
      <FieldRow>
        <TextField label="Şoför adı" maxLength={60} {...text('driverFirstName')} />
        <TextField label="Şoför soyadı" maxLength={60} {...text('driverFamilyName')} />
      </FieldRow>
      <TextField label="Şoför TCKN" keyboardType="number-pad" {...text('driverTckn', digits(11))} />
      <TextField label="Taşıyıcı firma (şoför yerine)" maxLength={200} {...text('carrierName')} />
      <TextField label="Taşıyıcı VKN" keyboardType="number-pad" {...text('carrierTaxId', digits(11))} />
      <FieldMessage error={block.error} />
    </>
  );
}
