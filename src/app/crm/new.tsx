/*
 * Form for a new opportunity, either for an existing current account or for a prospect given by
 * name. The values are kept as the fields need them and turned into the request on saving;
 * afterwards the screen moves on to the page of the created record.
 */
import { CurrentAccountField } from '@/business/current-account-field';
import { CRM_STAGE_LABELS, type CrmStage, createCrmOpportunityRequestSchema } from '@/domain';
import { crmApi } from '@/features/crm/crm-api';
import { AmountField, FormScreen, PickerField, TextField, useForm } from '@/ui';

type Values = Record<
  | 'title'
  | 'currentAccountId'
  | 'currentAccountName'
  | 'currency'
  | 'prospectName'
  | 'contactName'
  | 'phone'
  | 'amount',
  string
> & { stage: CrmStage };

/**
 * Its currency also steps in when a chosen account has none.
 */
const newOpportunity: Values = {
  title: '',
  currentAccountId: '',
  currentAccountName: '',
  currency: 'TRY',
  prospectName: '',
  contactName: '',
  phone: '',
  stage: 'NEW',
  amount: '',
};

export default function NewOpportunityScreen() {
  const form = useForm({
    initialValues: newOpportunity,
    schema: createCrmOpportunityRequestSchema,
    // A prospect typed before an account was chosen stays in the form, though its field is hidden,
    // so it is sent as null then. A blank one becomes null too, and an empty amount goes out as
    // '0'. The account's name is for display and isn't sent.
    toRequest: ({ title, currentAccountId, currency, prospectName, contactName, phone, stage, amount }) => ({
      title,
      currentAccountId,
      prospectName: currentAccountId ? null : prospectName.trim() || null,
      contactName,
      phone,
      stage,
      amount: amount || '0',
      currency,
    }),
    submit: crmApi.create,
    success: 'Fırsat kaydedildi.',
    fallback: 'Fırsat kaydedilemedi.',
  });
  // The currency is taken out along with the stage: it is preset to 'TRY', and with it among the
  // typed values the check below would hold for an untouched form.
  const { stage: _, currency, ...typed } = form.values;
  const { currentAccountId, currentAccountName } = typed;
  // A stage alone is nothing to lose.
  const dirty = form.dirty && Object.values(typed).some(Boolean);
  return (
    <FormScreen form={{ ...form, dirty }} saveLabel="Fırsat oluştur" redirectTo={({ id }) => `/crm/${id}`}>
      <TextField label="Fırsat başlığı" required maxLength={200} {...form.field('title')} />
      <CurrentAccountField
        label="Cari (varsa)"
        required={false}
        value={currentAccountId ? { name: currentAccountName } : null}
        onChange={({ id, name, currency }) =>
          form.setValues({
            currentAccountId: id,
            currentAccountName: name,
            currency: currency || newOpportunity.currency,
          })
        }
        error={form.errorOf('currentAccountId')}
      />
      {!currentAccountId && (
        <TextField label="Aday firma / kişi" maxLength={200} {...form.field('prospectName')} />
      )}
      <TextField label="Yetkili kişi" maxLength={120} {...form.field('contactName')} />
      <TextField label="Telefon" keyboardType="phone-pad" maxLength={32} {...form.field('phone')} />
      <PickerField label="Aşama" labels={CRM_STAGE_LABELS} {...form.field('stage')} />
      <AmountField label="Tutar" currency={currency} {...form.field('amount')} />
    </FormScreen>
  );
}
