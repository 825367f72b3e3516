/*
 * Draws the form for a new expense claim and hands it to the submit call, which can queue it
 * without a connection. The form holds the values being typed; the day and the usual category are
 * kept outside it. Saving copies those two out of the form, and they come back in as initial
 * values, while the other fields start empty.
 */
import { useState } from 'react';
import { FileField } from '@/business/files/file-field';
import { type FileAsset, finance, toOptions, useChoices } from '@/data';
import { captureFromCamera, pickFromGallery } from '@/devices/pick-files';
import { createExpenseClaimRequestSchema } from '@/domain';
import {
  AmountField,
  DateField,
  FieldRow,
  FormPanel,
  PickerField,
  TextField,
  useForm,
  useLocalAction,
  useShownDay,
  useToday,
} from '@/ui';
import { expenseClaims } from './expenses-api';

/**
 * The cast lets the receipt field take a file later; from null alone its type would be just null.
 */
const emptyClaim = { amount: '', taxAmount: '', description: '', receipt: null as FileAsset | null };

/** Claims an expense. The next one is often of the same day and category, so these stay. */
export function NewClaim() {
  const day = useShownDay(useToday('utc'));
  const [usualCategory, setUsualCategory] = useState('');
  // Kept apart from the form's own state, so that an upload can be seen running before anything is
  // submitted.
  const upload = useLocalAction();
  // Inactive categories are dropped from the options below; until the answer arrives there are
  // none.
  const categories = useChoices(finance.incomeExpense.expenseCategories());
  const form = useForm({
    initialValues: { expenseDate: day.value, categoryId: usualCategory, ...emptyClaim },
    choices: {
      categoryId: toOptions(
        categories.data?.filter(({ isActive }) => isActive),
        ({ name }) => name,
      ),
    },
    schema: createExpenseClaimRequestSchema,
    // The request takes the id of the stored file, not the file: a receipt with id "f1" becomes
    // receiptFileId "f1", and no receipt becomes undefined.
    toRequest: ({ receipt, ...claim }) => ({ ...claim, receiptFileId: receipt?.id }),
    canWait: true,
    submit: expenseClaims.submit,
    clearOnSave: true,
    success: 'Masraf kaydedildi; internet yoksa bağlantı gelince onaya gönderilir.',
    fallback: 'Masraf gönderilemedi.',
  });
  const { expenseDate, categoryId, amount, description, receipt } = form.values;
  // Saving has to wait for a running upload, or the claim would go without its receipt. The
  // description counts without outer spaces, so " a " is one character and too short.
  return (
    <FormPanel
      title="Yeni masraf"
      form={form}
      saveLabel="Onaya gönder"
      canSave={upload.busy === null && amount !== '' && description.trim().length >= 2}
      onSaved={() => {
        // expenseDate and categoryId are those of the claim just saved, taken from the form's
        // values before it was cleared.
        day.onChange(expenseDate);
        setUsualCategory(categoryId);
      }}
    >
      <FileField
        label="Fiş"
        attachedLabel="Fiş eklendi"
        sources={[
          { label: receipt ? 'Fişi yeniden çek' : 'Fişin fotoğrafını çek', pick: captureFromCamera },
          { label: 'Galeriden seç', pick: pickFromGallery },
        ]}
        upload={upload}
        fallback="Fiş yüklenemedi."
        {...form.field('receipt')}
      />
      <DateField label="Tarih" required {...form.field('expenseDate')} />
      <FieldRow>
        <AmountField label="Tutar (KDV dahil)" required {...form.field('amount')} />
        <AmountField label="KDV tutarı (varsa)" {...form.field('taxAmount')} />
      </FieldRow>
      <PickerField label="Kategori" allowClear source={categories} {...form.choice('categoryId')} />
      <TextField
        label="Açıklama"
        required
        maxLength={500}
        placeholder="Ör. Müşteri ziyareti yakıt"
        {...form.field('description')}
      />
    </FormPanel>
  );
}
