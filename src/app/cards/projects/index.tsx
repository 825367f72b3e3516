/*
 * Lists projects by status and search text, with totals over the loaded rows and a sheet for
 * adding a project. One query serves both the totals in the header and the rows of the list, so
 * the two always describe the same filtered set. The header's QueryView also covers the empty
 * case, choosing between "nothing found" and an invitation to create a project by whether a search
 * is set.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { cards, Permission, type ProjectCard, usePermissions, useQuery } from '@/data';
import { View } from '@/design-system';
import { PROJECT_STATUS_LABELS, PROJECT_STATUS_TONES, type ProjectStatus, roundMoney } from '@/domain';
import { ifCostsKnown } from '@/features/cards/known-costs';
import { ProjectSheet } from '@/features/cards/project-sheet';
import { sum } from '@/lib';
import {
  Button,
  date,
  EnumBadge,
  FilterChips,
  GroupedList,
  Highlight,
  joinTexts,
  kitStyles,
  ListSearch,
  money,
  NOTHING_FOUND,
  percent,
  pullToRefresh,
  QueryView,
  RecordCard,
  StatTile,
  StatTiles,
  StatusBadge,
} from '@/ui';

/**
 * OPEN is an extra filter value beside the real project statuses. It is sent to the list call as
 * it stands, so this screen does not decide which statuses count as open.
 */
const FILTERS = { OPEN: 'Açık', ...PROJECT_STATUS_LABELS };

export default function ProjectsScreen() {
  const { canAny } = usePermissions();
  const mayManage = canAny([Permission.SETTINGS_UPDATE, Permission.SALES_MANAGE]);
  // Holds a status, the extra OPEN value, or null for no filter.
  const [status, setStatus] = useState<ProjectStatus | 'OPEN' | null>('OPEN');
  const [search, setSearch] = useState('');
  const [adding, setAdding] = useState(false);
  // Null is sent as 'ALL', and an empty search as undefined, so a cleared search box does not send
  // an empty text.
  const projects = useQuery(cards.projects.list({ status: status ?? 'ALL', search: search || undefined }));

  return (
    <GroupedList
      {...pullToRefresh(projects)}
      cards
      header={
        <>
          <ListSearch label="Ara" placeholder="Proje kodu veya adı" value={search} onSearch={setSearch} />
          <FilterChips label="Durum" labels={FILTERS} value={status} onChange={setStatus} allLast />
          <QueryView
            query={projects}
            empty={
              search
                ? NOTHING_FOUND
                : {
                    title: 'Proje yok',
                    description: 'Yeni proje açın; faturalarda ve giderlerde seçerek kârlılığını izleyin.',
                  }
            }
          >
            {(rows) => <Totals projects={rows} />}
          </QueryView>
          {adding && <ProjectSheet project={null} onClose={() => setAdding(false)} />}
        </>
      }
      groups={[{ key: 'all', rows: projects.data ?? [] }]}
      footer={mayManage && <Button label="Yeni proje" onPress={() => setAdding(true)} />}
      testID="projects"
    >
      {(project) => <ProjectRow project={project} />}
    </GroupedList>
  );
}

/**
 * Sums are rounded after adding because number arithmetic leaves traces, as in 0.1 + 0.2 =
 * 0.30000000000000004.
 */
function Totals({ projects }: { projects: readonly ProjectCard[] }) {
  const revenue = roundMoney(sum(projects.map((project) => Number(project.revenue))));
  // A missing profit becomes an empty array, which flatMap drops, while '0' is kept. Profits of
  // 100, missing and -30 thus total 70. If no row has a profit the total is null rather than 0, so
  // an unknown profit does not pass for break-even.
  const profits = projects.flatMap((project) => project.profit ?? []);
  const profit = profits.length > 0 ? roundMoney(sum(profits.map(Number))) : null;
  return (
    <StatTiles>
      <StatTile label="Gelir" value={money(revenue)} />
      <StatTile label="Kâr" value={money(profit)} tone={Number(profit) < 0 ? 'error' : undefined} />
    </StatTiles>
  );
}

/**
 * Usage is compared with undefined instead of being tested for truth, so a project that has used 0
 * percent of its budget still shows the figure. Profit, costs and usage all pass through
 * ifCostsKnown; revenue does not.
 */
function ProjectRow({ project }: { project: ProjectCard }) {
  const router = useRouter();
  const { id, code, name, status, endDate, revenue, costs, profit, budgetUsage, overdue } = project;
  return (
    <RecordCard
      title={`${code} · ${name}`}
      name={name}
      amount={ifCostsKnown(
        project,
        <Highlight error={Number(profit) < 0}>{`Kâr ${money(profit)}`}</Highlight>,
      )}
      badge={
        <View style={kitStyles.row}>
          {overdue && <StatusBadge label="Gecikti" tone="error" />}
          <EnumBadge value={status} labels={PROJECT_STATUS_LABELS} tones={PROJECT_STATUS_TONES} />
        </View>
      }
      lines={[
        joinTexts(project.currentAccountName, project.managerName, endDate && `Bitiş ${date(endDate)}`),
        joinTexts(
          `Gelir ${money(revenue)}`,
          ifCostsKnown(project, `Maliyet ${money(costs)}`),
          budgetUsage !== undefined && ifCostsKnown(project, `Bütçe ${percent(budgetUsage)}`),
        ),
      ]}
      onPress={() => router.push(`/cards/projects/${id}`)}
    />
  );
}
