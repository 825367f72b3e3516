/*
 * Creates or changes a plan that makes payment links at a set frequency. An id in the route leads
 * through a read of the stored plan to the form, and no id leads straight to an empty one. The
 * form works with text and a whole account, which are turned into the service's shape on saving.
 * The chosen channel decides whether a message is shown, checked and sent.
 */
import { useLocalSearchParams } from 'expo-router';
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import { entryOf, useQuery } from '@/data';
import {
  DEFAULT_SUBSCRIPTION_MESSAGE,
  RECURRING_FREQUENCY_LABELS,
  roundMoney,
  SUBSCRIPTION_SEND_LABELS,
  type SubscriptionFrequency,
  type SubscriptionSendChannel,
  upsertPaymentSubscriptionRequestSchema,
} from '@/domain';
import { type PaymentSubscription, paymentSubscriptions } from '@/features/collections/collections-api';
import {
  AmountField,
  DateField,
  FormScreen,
  Muted,
  PickerField,
  QueryScreen,
  TextField,
  Toggle,
  useEditForm,
  useToday,
} from '@/ui';

const VALIDITY_LABELS = { '3': '3 gün', '7': '7 gün', '15': '15 gün', '30': '30 gün' };
/**
 * The message must contain this text exactly, braces included, or validate rejects it.
 */
const LINK_VARIABLE = '{{odeme_linki}}';

/**
 * The form is a component of its own so that it mounts only when the plan is there to fill it.
 */
export default function EditSubscriptionScreen() {
  const { id } = useLocalSearchParams<{ id?: string }>();
  return id ? <StoredPlan id={id} /> : <PlanForm plan={null} />;
}

/** A plan that has run since it was last read has another date by now. */
function StoredPlan({ id }: { id: string }) {
  const query = useQuery(entryOf(paymentSubscriptions.list(), id), { fresh: true });
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(plan) => <PlanForm plan={plan} />}
    </QueryScreen>
  );
}

type Values = {
  currentAccountId: CurrentAccountRef | null;
  name: string;
  amount: string;
  frequency: SubscriptionFrequency;
  nextRunDate: string;
  /**
   * Empty for a plan without an end.
   */
  endDate: string;
  sendVia: SubscriptionSendChannel;
  message: string;
  linkValidDays: string;
  isActive: boolean;
};

function PlanForm({ plan }: { plan: PaymentSubscription | null }) {
  // These are the values of a new plan. useToday is a hook, so the object has to be built on every
  // render, also when a stored plan is edited.
  const initialValues: Values = {
    currentAccountId: null,
    name: '',
    amount: '',
    frequency: 'MONTHLY',
    nextRunDate: useToday(),
    endDate: '',
    sendVia: 'SMS',
    message: DEFAULT_SUBSCRIPTION_MESSAGE,
    linkValidDays: '7',
    isActive: true,
  };
  const form = useEditForm({
    record: plan,
    query: plan && entryOf(paymentSubscriptions.list(), plan.id),
    initialValues,
    // A stored plan keeps its currency beside the account, while the account field wants it
    // inside. The days become text to match a picker key: 7 turns into '7'.
    toValues: ({ currentAccount, currency, linkValidDays }) => ({
      currentAccountId: { ...currentAccount, currency },
      linkValidDays: String(linkValidDays),
    }),
    schema: upsertPaymentSubscriptionRequestSchema,
    // What isn't named here, such as name, frequency and dates other than the end, passes through
    // as it is. The message goes as null when nothing is sent or the default text was kept, so a
    // plan stores only wording of its own. An amount of '12.5' is sent as '12.50'.
    toRequest: ({ currentAccountId, amount, endDate, message, linkValidDays, ...values }) => ({
      ...values,
      currentAccountId: currentAccountId?.id ?? '',
      amount: roundMoney(Number(amount)).toFixed(2),
      endDate,
      message: values.sendVia === 'NONE' || isDefault(message) ? null : message,
      linkValidDays: Number(linkValidDays),
    }),
    // The name is measured without outer spaces, so ' a ' is too short. Writing the amount test as
    // a negated comparison also catches NaN, which 'less than or equal to 0' would let through.
    // The message matters only if a channel sends it.
    validate: ({ currentAccountId, name, amount, sendVia, message }) => ({
      currentAccountId: !currentAccountId && 'Cari seçin.',
      name: name.trim().length < 2 && 'Plan adını girin.',
      amount: !(Number(amount) > 0) && 'Geçerli bir tutar girin.',
      message:
        sendVia !== 'NONE' &&
        !message.includes(LINK_VARIABLE) &&
        `Mesajda ${LINK_VARIABLE} değişkeni olmalı; müşteri linki bununla alır.`,
    }),
    create: paymentSubscriptions.create,
    update: (request, { id }) => paymentSubscriptions.update(id, request),
    fallback: 'Plan kaydedilemedi.',
  });
  // Choosing 'NONE' hides the message field but leaves its text in the form, so it is back when
  // another channel is chosen.
  const { currentAccountId: account, sendVia } = form.values;

  return (
    <FormScreen form={form} testID="payment-subscription">
      <CurrentAccountField label="Cari" {...form.field('currentAccountId')} />
      <TextField
        label="Ad (müşteri görür)"
        required
        maxLength={120}
        placeholder="ör. Aylık bakım ücreti"
        {...form.field('name')}
      />
      <AmountField
        label={account ? `Tutar (${account.currency})` : 'Tutar'}
        required
        {...form.field('amount')}
      />
      <PickerField label="Sıklık" labels={RECURRING_FREQUENCY_LABELS} {...form.field('frequency')} />
      <DateField
        label={plan ? 'Sonraki tahsilat tarihi' : 'İlk tahsilat tarihi'}
        required
        {...form.field('nextRunDate')}
      />
      <DateField label="Bitiş tarihi (isteğe bağlı)" {...form.field('endDate')} />
      <PickerField label="Tarihi gelince" labels={SUBSCRIPTION_SEND_LABELS} {...form.field('sendVia')} />
      {sendVia !== 'NONE' && (
        <>
          <TextField label="Mesaj" multiline maxLength={1000} {...form.field('message')} />
          <Muted>
            {
              'Değişkenler: {{cari}}, {{aciklama}}, {{tutar}}, {{donem}}, {{son_gun}}, {{odeme_linki}}, {{sirket}}'
            }
          </Muted>
        </>
      )}
      <PickerField label="Link geçerliliği" labels={VALIDITY_LABELS} {...form.field('linkValidDays')} />
      <Toggle label="Plan etkin" {...form.field('isActive')} />
    </FormScreen>
  );
}

/**
 * Spaces or line breaks added around the default text don't make it a message of the user's own.
 */
const isDefault = (message: string) => message.trim() === DEFAULT_SUBSCRIPTION_MESSAGE;
