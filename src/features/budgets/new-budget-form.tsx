/*
 * Asks for a year and a growth rate, fetches a proposal worked out from the year before, and
 * stores it as a new budget. The form turns the two values into the seed request, and submitting
 * runs two calls in order: the proposal first, then the create that needs its lines. A year that
 * already has a budget brings up a question before that.
 */
import { budgetSeedSchema } from '@/domain';
import {
  BAD_NUMBER,
  FormScreen,
  Muted,
  NOT_A_NUMBER,
  percent,
  RateField,
  useForm,
  useToday,
  WholeNumberField,
} from '@/ui';
import { type Budget, budgets } from './budgets-api';

/**
 * The existing budgets serve to notice a second one for the same year; nothing in them is changed.
 */
type NewBudgetFormProps = { existing: readonly Budget[]; onClose: (created?: Budget) => void };

/** Makes the budget of a year of what came in and went out in the year before. */
export function NewBudgetForm({ existing, onClose }: NewBudgetFormProps) {
  const form = useForm({
    initialValues: { year: Number(useToday('turkey').slice(0, 4)), growthPercent: '0' },
    schema: budgetSeedSchema,
    // The user names the year to plan, the service wants the one to copy: 2030 asks for 2029. An
    // emptied rate counts as '0'.
    toRequest: ({ year, growthPercent }) => ({ fromYear: year - 1, growthPercent: growthPercent || '0' }),
    // The comparison gives false for a readable rate, which stands for no error.
    validate: ({ growthPercent }) => ({ growthPercent: growthPercent === NOT_A_NUMBER && BAD_NUMBER }),
    async submit(request, { year }) {
      const proposed = await budgets.seed(request).fetch({ fresh: true });
      // The proposed months are turned into numbers, and nothing but key and months is passed on.
      const lines = proposed.map(({ key, months }) => ({ key, months: months.map(Number) }));
      return budgets.create({ year, name: `${year} Bütçesi`, lines });
    },
    success: (_, { year, growthPercent }) =>
      `${year} bütçesi ${year - 1} gerçekleşeni ${percent(growthPercent || '0')} artışla oluşturuldu.`,
    fallback: 'Bütçe oluşturulamadı.',
  });
  const { year } = form.values;
  // While the year is being typed, say 203, the button speaks of last year in general and can't be
  // pressed.
  const isYear = String(year).length === 4;
  return (
    <FormScreen
      form={form}
      onClose={onClose}
      saveLabel={`${isYear ? year - 1 : 'Geçen yılın'} gerçekleşeninden oluştur`}
      cancelLabel="Vazgeç"
      canSave={isYear}
      confirm={
        existing.some((budget) => budget.year === year) && {
          title: `${year} için ikinci bütçe oluşturulsun mu?`,
          description: `${year} yılının bir bütçesi var; onu “Düzenle” ile değiştirebilirsiniz. Bütçeler buradan silinemez.`,
        }
      }
      testID="new-budget"
    >
      <Muted>
        Geçen yılın gerçekleşen satış, alış ve gelir-gider tutarları artış oranıyla aylara dağıtılarak bütçe
        oluşturulur; ayrıntılı aylık düzenleme web/masaüstünde yapılabilir.
      </Muted>
      <WholeNumberField label="Bütçe yılı" maxLength={4} {...form.field('year')} />
      <RateField label="Artış oranı (%)" signed {...form.field('growthPercent')} />
    </FormScreen>
  );
}
