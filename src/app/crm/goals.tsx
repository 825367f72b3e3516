/*
 * Shows the sales goals with what has been reached, a progress bar and a verdict against the plan.
 * Progress and expected progress come with each goal as percentages; the code only compares them,
 * and the outcome sets both the text and the colour of the bar.
 */
import { useQuery } from '@/data';
import { SALES_GOAL_METRIC_INFO } from '@/domain';
import { engagementApi, type SalesGoalProgress } from '@/features/crm/engagement-api';
import {
  date,
  formatNumber,
  joinTexts,
  money,
  ProgressBar,
  percent,
  QueryScreen,
  RecordCard,
  SpaceBetween,
} from '@/ui';

export default function GoalsScreen() {
  return (
    <QueryScreen
      query={useQuery(engagementApi.goals())}
      empty={{
        title: 'Bu döneme ait hedef yok',
        description: 'Hedefler web veya masaüstünden tanımlanır.',
      }}
      testID="goals"
    >
      {(goals) => goals.map((goal) => <GoalCard key={goal.id} goal={goal} />)}
    </QueryScreen>
  );
}

function GoalCard({ goal }: { goal: SalesGoalProgress }) {
  const { title, metric, userName, periodStart, periodEnd, actualValue, targetValue, progress } = goal;
  const { label, unit } = SALES_GOAL_METRIC_INFO[metric];
  // The unit of the metric decides for the actual and the target value alike: money is shown in
  // TRY, anything else as a whole number, so 12.6 becomes 13.
  const shown = (value: string | number) =>
    unit === 'money' ? money(value, 'TRY') : formatNumber(Math.round(Number(value)));
  const { text, tone } = stateOf(goal);
  // The bar is held between 0 and 100, but the text beside it isn't: a progress of 130 fills the
  // bar and still reads as 130 percent.
  return (
    <RecordCard
      title={title}
      amount={shown(actualValue)}
      lines={[
        joinTexts(label, userName ?? 'Şirket geneli', `${date(periodStart)} – ${date(periodEnd)}`),
        <ProgressBar
          key="bar"
          percent={Math.max(0, Math.min(100, Math.round(progress)))}
          label={title}
          tone={tone}
        />,
        <SpaceBetween key="state" end={`hedef ${shown(targetValue)}`}>
          {joinTexts(percent(progress), text)}
        </SpaceBetween>,
      ]}
    />
  );
}

/** How far behind what is expected a goal may be and still count as on plan, in percent of the target. */
const TOLERANCE = 5;

/**
 * The order matters: 100 or more counts as reached whatever was expected. Below that, with 60
 * expected, 55 is on plan because 55 + 5 reaches 60, while 54 is behind.
 */
function stateOf({ progress, expectedProgress }: SalesGoalProgress) {
  if (progress >= 100) return { text: 'Hedefe ulaşıldı', tone: 'success' } as const;
  if (progress + TOLERANCE >= expectedProgress) return { text: 'Planda' };
  return { text: `Geride (beklenen ${percent(Math.round(expectedProgress))})`, tone: 'warning' } as const;
}
