/*
 * Shows a button that opens a sheet for requesting leave and sends the request through
 * `leaves.request`. The form's state lives in this component, outside the sheet, which is why
 * unmounting the sheet keeps the entries.
 */
import { useState } from 'react';
import { createLeaveRequestSchema, LEAVE_TYPE_LABELS, type LeaveType } from '@/domain';
import { Button, ChoiceChips, DateField, FormSheet, Muted, TextField, useForm } from '@/ui';
import { leaves } from './leaves-api';

/** Opens the sheet that asks for leave. What is typed there stays when it is closed. */
export function LeaveRequestButton() {
  const [isOpen, setOpen] = useState(false);
  // The type of the last saved request; it becomes the initial type of the form after that.
  const [usualType, setUsualType] = useState<LeaveType>('ANNUAL');
  const form = useForm({
    initialValues: { type: usualType, startDate: '', endDate: '', note: '' },
    schema: createLeaveRequestSchema,
    // An empty end date means a single day: start "2027-03-05" with end "" is sent with
    // "2027-03-05" for both. It takes `||`, since `??` would let the empty string through.
    toRequest: ({ endDate, ...request }) => ({ ...request, endDate: endDate || request.startDate }),
    submit: leaves.request,
    clearOnSave: true,
    pending: null,
  });
  const { type, startDate } = form.values;
  return (
    <>
      <Button label="İzin talebi" onPress={() => setOpen(true)} />
      {isOpen && (
        <FormSheet
          title="İzin talebi"
          // Closing it loses nothing.
          form={{ ...form, dirty: false }}
          saveLabel="Talep oluştur"
          canSave={startDate !== ''}
          onClose={() => setOpen(false)}
          onSaved={() => setUsualType(type)}
        >
          <ChoiceChips label="İzin türü" labels={LEAVE_TYPE_LABELS} {...form.field('type')} />
          <DateField label="Başlangıç (YYYY-AA-GG)" required {...form.field('startDate')} />
          <DateField label="Bitiş (boşsa tek gün)" {...form.field('endDate')} />
          <TextField label="Açıklama" multiline maxLength={500} {...form.field('note')} />
          <Muted>Hafta sonları izin gününe sayılmaz.</Muted>
        </FormSheet>
      )}
    </>
  );
}
