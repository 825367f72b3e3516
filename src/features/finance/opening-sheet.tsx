import { type CashTransaction, finance } from '@/data';
import { setCashOpeningRequestSchema } from '@/domain';
import { AmountField, centsError, DateField, FormSheet, joinTexts, money, useForm } from '@/ui';

type OpeningSheetProps = {
  accountId: string;
  /** The opening balance that was taken back. */
  former: CashTransaction;
  onClose: () => void;
};

/** Enters anew what a till or bank account began with: as an income it would count as profit. */
export function OpeningSheet({ accountId, former, onClose }: OpeningSheetProps) {
  const { transactionDate, currency } = former;
  const form = useForm({
    initialValues: { amount: '', transactionDate },
    schema: setCashOpeningRequestSchema,
    validate: ({ amount }) => ({ amount: centsError(amount) }),
    submit: (opening) => finance.cash.setOpening(accountId, opening),
    success: (_, { amount }) => joinTexts('Açılış bakiyesi kaydedildi', money(amount, currency)),
  });
  return (
    <FormSheet title="Açılış bakiyesi" form={form} canSave={form.values.amount !== ''} onClose={onClose}>
      <AmountField label="Tutar" currency={currency} required {...form.field('amount')} />
      <DateField label="Tarih" required {...form.field('transactionDate')} />
    </FormSheet>
  );
}
