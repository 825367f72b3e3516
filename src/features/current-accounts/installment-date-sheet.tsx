/*
 * A form sheet with a single date field that starts at the instalment's current due date and, on
 * saving, patches that instalment through paymentPlans.
 */
import { updateInstallmentRequestSchema } from '@/domain';
import { DateField, FormSheet, useForm } from '@/ui';
import { type PaymentPlanInstallment, paymentPlans } from './payment-plans-api';

type InstallmentDateSheetProps = {
  planId: string;
  installment: PaymentPlanInstallment;
  onClose: () => void;
};

/** Moves the due date of an instalment. */
export function InstallmentDateSheet({ planId, installment, onClose }: InstallmentDateSheetProps) {
  const { id, dueDate } = installment;
  const form = useForm({
    initialValues: { dueDate },
    schema: updateInstallmentRequestSchema,
    // The plan's id and the instalment's own both go into the path, so planId has to be the plan
    // this instalment belongs to.
    submit: (request) => paymentPlans.updateInstallment(planId, id, request),
    success: 'Taksit ertelendi.',
    fallback: 'Güncellenemedi.',
  });
  return (
    <FormSheet title="Taksiti ertele" form={form} onClose={onClose}>
      <DateField label="Yeni vade" {...form.field('dueDate')} />
    </FormSheet>
  );
}
