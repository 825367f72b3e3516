/*
 * Records that an asset was sold or scrapped. The chosen status decides whether a price is asked
 * for, what amount is sent and how the result is reported.
 */
import { type DisposeFixedAssetRequest, disposeFixedAssetRequestSchema } from '@/domain';
import { AmountField, DateField, FormSheet, PickerField, TextField, useForm, useToday } from '@/ui';
import { type FixedAssetDetail, fixedAssets } from './assets-and-loans-api';

/**
 * Typed by the statuses of the request, so a status added there won't compile until it has a label
 * here.
 */
const DISPOSALS: Record<DisposeFixedAssetRequest['status'], string> = {
  SOLD: 'Satış',
  SCRAPPED: 'Hurdaya ayırma',
};

type DisposalSheetProps = { asset: FixedAssetDetail; onClose: () => void };

export function DisposalSheet({ asset, onClose }: DisposalSheetProps) {
  // The amount stays in the form when its field disappears. Typing 500 and then switching to
  // scrapping therefore sends '0', and switching back brings the 500 into view again.
  const form = useForm({
    initialValues: {
      status: 'SOLD' as DisposeFixedAssetRequest['status'],
      disposalDate: useToday(),
      disposalAmount: '',
      disposalNote: '',
    },
    schema: disposeFixedAssetRequestSchema,
    // What is scrapped brings nothing, whatever was typed for a sale before.
    toRequest: ({ disposalAmount, ...disposal }) => ({
      ...disposal,
      disposalAmount: (disposal.status === 'SOLD' && disposalAmount) || '0',
    }),
    submit: (disposal) => fixedAssets.dispose(asset.id, disposal),
    success: (_, { status }) => (status === 'SOLD' ? 'Satış kaydedildi.' : 'Hurdaya ayrıldı.'),
    fallback: 'İşlem yapılamadı.',
  });
  return (
    <FormSheet title="Elden çıkarma" form={form} onClose={onClose}>
      <PickerField label="Çıkış türü" labels={DISPOSALS} {...form.field('status')} />
      <DateField label="Çıkış tarihi" required {...form.field('disposalDate')} />
      {form.values.status === 'SOLD' && (
        <AmountField label="Satış bedeli (KDV hariç, ₺)" required {...form.field('disposalAmount')} />
      )}
      <TextField label="Açıklama" maxLength={500} {...form.field('disposalNote')} />
    </FormSheet>
  );
}
