/*
 * Lists the sales opportunities by scope and stage, under totals for the same scope. Two queries
 * feed the screen: the summary follows the scope alone, the paged list follows the stage as well,
 * so a press on a stage chip leaves the totals as they are. The list component sees them as one,
 * since it is given a refresh that covers both.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import { CRM_STAGE_LABELS, CRM_STAGE_TONES, type CrmStage } from '@/domain';
import { type CrmOpportunityRow, type CrmScope, type CrmSummary, crmApi } from '@/features/crm/crm-api';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  Chip,
  ChipRow,
  EnumBadge,
  joinTexts,
  labelOptions,
  money,
  PagedList,
  percent,
  RecordCard,
  ScrollTabs,
  StatTile,
  StatTiles,
} from '@/ui';

const SCOPES: { key: CrmScope; label: string }[] = [
  { key: 'all', label: 'Ekip' },
  { key: 'mine', label: 'Benim' },
];

/**
 * 'OPEN' is no stage of its own but an extra choice beside them, and the one the screen starts
 * with.
 */
const STAGES = labelOptions<CrmStage | 'OPEN'>({ OPEN: 'Açık', ...CRM_STAGE_LABELS });

export default function OpportunitiesScreen() {
  const router = useRouter();
  const wayTo = useWayTo();
  const { can } = usePermissions();
  const maySeeAll = can(Permission.CRM_VIEW_ALL);
  const [chosenScope, setScope] = useState<CrmScope>('all');
  // Without the permission the scope is 'mine', whatever the state holds. Both queries must use
  // this value and not chosenScope, which starts as 'all'.
  const scope = maySeeAll ? chosenScope : 'mine';
  const [stage, setStage] = useState<CrmStage | 'OPEN'>('OPEN');
  const summary = useQuery(crmApi.summary(scope));
  const opportunities = usePaginatedQuery(crmApi.list({ scope, stage }));
  // Replaces the list's own refresh below. With that one alone the totals would keep their old
  // figures next to a fresh list.
  const refresh = () => {
    summary.refresh();
    opportunities.refresh();
  };
  const addNew = wayTo('/crm/new');

  // The totals are left out only if the summary failed and there are no figures to show. While it
  // loads they stand without figures, and figures that were read before stay in spite of an error.
  return (
    <PagedList
      query={{ ...opportunities, refresh }}
      head={maySeeAll && <ScrollTabs tabs={SCOPES} active={scope} onChange={setScope} />}
      header={
        <>
          {(summary.data || !summary.error) && <Totals summary={summary.data} />}
          <ChipRow label="Aşama" role="radiogroup">
            {STAGES.map(({ value, label }) => (
              <Chip key={value} label={label} selected={value === stage} onPress={() => setStage(value)} />
            ))}
          </ChipRow>
        </>
      }
      empty={{ title: 'Fırsat yok' }}
      footer={addNew && <Button label="Yeni fırsat" onPress={addNew} />}
      testID="opportunities"
    >
      {(opportunity) => (
        <OpportunityRow
          opportunity={opportunity}
          showOwner={scope === 'all'}
          onPress={() => router.push(`/crm/${opportunity.id}`)}
        />
      )}
    </PagedList>
  );
}

/** Has its room before the figures have come. */
function Totals({ summary }: { summary: CrmSummary | undefined }) {
  // Until the summary is there, every figure is undefined. The win rate is compared with
  // undefined, so that a rate of 0 still gets its hint.
  const { openAmount, weightedAmount, wonThisMonth, winRate, currency } = summary ?? {};
  return (
    <StatTiles>
      <StatTile
        label="Açık fırsatlar"
        value={money(openAmount, currency)}
        hint={`Ağırlıklı ${money(weightedAmount, currency)}`}
      />
      <StatTile
        label="Bu ay kazanılan"
        value={money(wonThisMonth?.amount, currency)}
        hint={winRate === undefined ? undefined : `Kazanma ${percent(winRate)}`}
      />
    </StatTiles>
  );
}

type OpportunityRowProps = { opportunity: CrmOpportunityRow; showOwner: boolean; onPress: () => void };

function OpportunityRow({ opportunity, showOwner, onPress }: OpportunityRowProps) {
  const { title, amount, currency, customerName, stage, probability, owner } = opportunity;
  return (
    <RecordCard
      title={title}
      amount={money(amount, currency)}
      badge={<EnumBadge value={stage} labels={CRM_STAGE_LABELS} tones={CRM_STAGE_TONES} />}
      lines={[customerName, joinTexts(percent(probability), showOwner && owner.name)]}
      onPress={onPress}
    />
  );
}
