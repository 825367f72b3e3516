/*
 * Lists the field visits of one day and offers a form that adds a customer to the same day. The
 * day chosen in the stepper drives both the query and the planned date of a new visit, so the two
 * can't drift apart. Visits are numbered from 1 in the order in which the query returns them.
 */
import { finance, useQuery } from '@/data';
import { fieldVisitRequestSchema } from '@/domain';
import { VisitCard } from '@/features/visits/visit-card';
import { visits } from '@/features/visits/visits-api';
import {
  FormPanel,
  Muted,
  PeriodStepper,
  PickerField,
  type PickerOption,
  pullToRefresh,
  QueryView,
  Screen,
  TextField,
  useForm,
  useShownDay,
  useToday,
} from '@/ui';

export default function FieldVisitsScreen() {
  const day = useShownDay(useToday('utc'));
  const route = useQuery(visits.ofDay(day.value));
  return (
    <Screen {...pullToRefresh(route)}>
      <PeriodStepper {...day} />
      <QueryView query={route}>
        {(stops) =>
          stops.length === 0 ? (
            <Muted>Bu gün için ziyaret yok.</Muted>
          ) : (
            stops.map((visit, index) => <VisitCard key={visit.id} visit={visit} position={index + 1} />)
          )
        }
      </QueryView>
      <NewVisit day={day.value} />
    </Screen>
  );
}

/**
 * The customer is kept as a whole option, not just an id, so its label is still known after the
 * search text changes. The search text lives in the form but is left out of the request.
 */
type Values = { search: string; customer: PickerOption | null; purpose: string };
const initialValues: Values = { search: '', customer: null, purpose: '' };

/** Adds a customer to the route of the day. */
function NewVisit({ day }: { day: string }) {
  const form = useForm({
    initialValues,
    schema: fieldVisitRequestSchema,
    // The empty id only satisfies the type: the panel can't be saved while no customer is chosen.
    toRequest: ({ customer, purpose }) => ({
      currentAccountId: customer?.value ?? '',
      plannedDate: day,
      purpose,
    }),
    submit: visits.plan,
    clearOnSave: true,
    fallback: 'Eklenemedi.',
  });
  const { search, customer } = form.values;
  const text = search.trim();
  // Searching starts at two characters after trimming, so " a " asks for nothing and "al" does.
  const accounts = useQuery(finance.accounts(text), { enabled: text.length >= 2 });

  const found = (text.length >= 2 && accounts.data?.items) || [];
  // The chosen customer is put first and dropped from the results, so it is listed once. With A
  // chosen and A and B found, the options are A, B; a search without matches still leaves A to
  // show.
  const others = found.filter(({ id }) => id !== customer?.value);
  const options = [
    ...(customer ? [customer] : []),
    ...others.map(({ id, name }) => ({ value: id, label: name })),
  ];
  return (
    <FormPanel title="Yeni ziyaret" form={form} saveLabel="Rotaya ekle" canSave={customer !== null}>
      <TextField label="Rotaya müşteri ekle — ara" placeholder="En az 2 harf" {...form.field('search')} />
      {options.length > 0 && (
        <PickerField
          label="Müşteri"
          options={options}
          value={customer?.value}
          onChange={(id) => form.setValues({ customer: options.find(({ value }) => value === id) })}
          error={form.errorOf('currentAccountId')}
        />
      )}
      <TextField label="Amaç" maxLength={200} {...form.field('purpose')} />
    </FormPanel>
  );
}
