/*
 * Lists payroll runs and shows the lines of an opened one below them. A run is opened from its
 * card or after a calculation; both go through open, which sets the shown run and has the screen
 * scroll to its lines once they are placed.
 */
import { useRef, useState } from 'react';
import { Permission, setQueryData, usePermissions, useQuery } from '@/data';
import type { ScrollView } from '@/design-system';
import { PAYROLL_STATUS_LABELS } from '@/domain';
import { CalculateRun } from '@/features/hr/calculate-run';
import { type PayrollRun, payroll } from '@/features/hr/payroll-api';
import { RunLines } from '@/features/hr/run-lines';
import {
  EnumBadge,
  joinTexts,
  longMonth,
  Muted,
  money,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  SectionTitle,
  useAction,
} from '@/ui';

/**
 * Other statuses have no entry and get no tone from here.
 */
const TONES = { APPROVED: 'info', PAID: 'success' } as const;

export default function PayrollScreen() {
  const mayManage = usePermissions().can(Permission.PERSONNEL_MANAGE);
  const runs = useQuery(payroll.runs());
  // The turn is the key of RunLines and grows with every opening, 1, 2, 3, even for the same id.
  // The new key mounts the lines again, so onPlaced can scroll to them again; with the id as key a
  // second press would change nothing.
  const [shown, show] = useState<{ id: string; turn: number }>();
  const scroll = useRef<ScrollView>(null);
  // A run that is opened again comes into sight again.
  const open = (id: string) => show((last) => ({ id, turn: (last?.turn ?? 0) + 1 }));
  return (
    <Screen {...pullToRefresh(runs)} scrollRef={scroll}>
      <QueryView query={runs}>
        {(rows) => (
          <>
            {mayManage && <CalculateRun onDone={open} />}
            <SectionTitle>Dönemler</SectionTitle>
            {rows.length === 0 && <Muted>Henüz bordro yok.</Muted>}
            {rows.map((run) => (
              <RunCard key={run.id} run={run} onOpen={open} />
            ))}
            {shown && (
              <RunLines
                key={shown.turn}
                id={shown.id}
                mayApprove={mayManage}
                // It comes up below the periods, out of sight.
                onPlaced={(y) => scroll.current?.scrollTo({ y })}
              />
            )}
          </>
        )}
      </QueryView>
    </Screen>
  );
}

type RunCardProps = { run: PayrollRun; onOpen: (id: string) => void };

function RunCard({ run, onOpen }: RunCardProps) {
  const { id, period, status, employeeCount, totalPayable, totalEmployerCost } = run;
  const { busy, run: act } = useAction();
  const open = async () => {
    const query = payroll.run(id);
    const answer = await act('open', () => query.fetch(), { fallback: 'Açılamadı.' });
    // On failure the lines shown before stay as they are.
    if (!answer) return;
    // Stored before onOpen, so whatever reads this query once the lines are mounted finds the
    // answer already there and the details needn't start out empty.
    setQueryData(query, answer);
    onOpen(id);
  };
  return (
    <RecordCard
      title={longMonth(period)}
      amount={`Ödenecek ${money(totalPayable)}`}
      badge={<EnumBadge value={status} labels={PAYROLL_STATUS_LABELS} tones={TONES} />}
      lines={[joinTexts(`${employeeCount} çalışan`, `Maliyet ${money(totalEmployerCost)}`)]}
      actions={[{ label: 'Ayrıntı', busy: busy !== null, onPress: open }]}
    />
  );
}
