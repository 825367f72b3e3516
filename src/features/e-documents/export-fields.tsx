/*
 * Supplies the empty values and the inputs for the export part of an e-document. The keys of
 * EMPTY_EXPORT are the field names that ExportFields accepts, and blockFields connects them to the
 * block that the parent holds.
 */
import { TRANSPORT_MODES } from '@/domain';
import { PickerField, TextField } from '@/ui';
import { type BlockProps, blockFields, digits } from './block-fields';

/**
 * Only the transport mode starts filled. Its value has to be a code from TRANSPORT_MODES, or the
 * picker would have no matching option to show.
 */
export const EMPTY_EXPORT = {
  transportMode: '1',
  gtip: '',
  buyerName: '',
  buyerCountry: '',
  buyerCity: '',
  buyerAddress: '',
};

/** Where exported goods go, and how. */
export function ExportFields(block: BlockProps<keyof typeof EMPTY_EXPORT>) {
  const text = blockFields(block);
  return (
    <>
      <PickerField
        label="Taşıma şekli"
        options={TRANSPORT_MODES.map(({ code, label }) => ({ value: code, label }))}
        {...text('transportMode')}
      />
      <TextField label="GTİP (12 hane)" required keyboardType="number-pad" {...text('gtip', digits(12))} />
      <TextField label="Alıcı firma" required maxLength={200} {...text('buyerName')} />
      <TextField label="Ülke" required maxLength={100} {...text('buyerCountry')} />
      <TextField label="Şehir" required maxLength={100} {...text('buyerCity')} />
      <TextField label="Adres" maxLength={300} {...text('buyerAddress')} />
    </>
  );
}
