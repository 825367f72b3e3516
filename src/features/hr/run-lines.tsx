/*
 * Loads one payroll run and lists a card for each employee's line, under a heading whose position
 * is reported to the parent. A draft may also show who was left out for lack of a salary, and an
 * approve button for whoever may use it. Approval writes the answered run into the query that
 * `RunLines` reads, so the status and lines on the screen change without another request. Each
 * card fetches its payslip only when somebody shares it.
 */
import { useState } from 'react';
import { setQueryData, useQuery } from '@/data';
import { View } from '@/design-system';
import { shareFile } from '@/devices/share';
import {
  Button,
  ConfirmAction,
  joinTexts,
  longMonth,
  Muted,
  money,
  Notice,
  QueryView,
  RecordCard,
  SectionTitle,
  useAction,
  useToday,
} from '@/ui';
import { type PayrollLine, type PayrollRun, payroll } from './payroll-api';

type RunLinesProps = {
  id: string;
  mayApprove: boolean;
  /** Tells how far down the screen the lines begin. */
  onPlaced: (y: number) => void;
};

/** What a payroll run comes to for each employee. */
export function RunLines({ id, mayApprove, onPlaced }: RunLinesProps) {
  return (
    <QueryView query={useQuery(payroll.run(id))}>
      {(run) => (
        <>
          <View onLayout={({ nativeEvent }) => onPlaced(nativeEvent.layout.y)}>
            <SectionTitle>{`${longMonth(run.period)} çalışanları`}</SectionTitle>
          </View>
          {run.status === 'DRAFT' && run.withoutSalary && run.withoutSalary.length > 0 && (
            <Notice tone="warning">
              {`Brüt ücreti girilmediği için bordroda yok: ${run.withoutSalary.join(', ')}`}
            </Notice>
          )}
          {mayApprove && run.status === 'DRAFT' && <ApproveButton run={run} />}
          {run.lines?.map((line) => (
            <LineCard key={line.id} run={run} line={line} />
          ))}
          <Muted>Ödeme, Excel ve yasal parametreler web/masaüstü panelinde (Personel › Bordro).</Muted>
        </>
      )}
    </QueryView>
  );
}

/** Settles a month for good, so it asks first, and warns of one that isn't over. */
function ApproveButton({ run: { id, period, totalPayable } }: { run: PayrollRun }) {
  const [isAsking, setAsking] = useState(false);
  // Months written as "2027-01" sort as text in order of time. On 31 January "2027-01" < "2027-01"
  // is false, so the dialog warns; on 1 February "2027-01" < "2027-02" is true. The day is taken
  // in Turkey, whatever zone the device is in.
  const isOver = period < useToday('turkey').slice(0, 7);
  const loss = 'Ayın kalan günlerindeki izin, devamsızlık ve fazla mesai bu bordroya girmez.';
  return (
    <>
      <Button label="Bordroyu onayla" onPress={() => setAsking(true)} />
      <ConfirmAction
        visible={isAsking}
        title={
          isOver
            ? `${longMonth(period)} bordrosu onaylansın mı?`
            : `${longMonth(period)} bitmeden onaylansın mı?`
        }
        description={`${isOver ? '' : `${loss} `}Ödenecek toplam ${money(totalPayable)}. Onay geri alınamaz.`}
        confirmLabel={isOver ? 'Onayla' : 'Yine de onayla'}
        action={async () => setQueryData(payroll.run(id), await payroll.approve(id))}
        success="Bordro onaylandı."
        fallback="Onaylanamadı."
        onClose={() => setAsking(false)}
      />
    </>
  );
}

type LineCardProps = { run: PayrollRun; line: PayrollLine };

function LineCard({ run, line: { id, employeeName, paidDays, gross, net, payable } }: LineCardProps) {
  // Renamed to `act`, because `run` is the payroll run here.
  const { busy, run: act } = useAction();
  const share = () =>
    act(
      'share',
      async () => {
        // No system takes all of these in a file's name.
        const name = `bordro-${run.period}-${employeeName}.pdf`.replace(/[\\/:*?"<>|\s]+/g, '-');
        // A run of such characters becomes one hyphen: "bordro-2027-01-A / B.pdf" turns into
        // "bordro-2027-01-A-B.pdf". The payslip is fetched first, so nothing is shared if that
        // fails.
        await shareFile(name, await payroll.payslip(run.id, id));
      },
      { fallback: 'Pusula oluşturulamadı.' },
    );
  return (
    <RecordCard
      title={employeeName}
      amount={`Ödenecek ${money(payable)}`}
      lines={[joinTexts(`${paidDays} gün`, `Brüt ${money(gross)}`, `Net ${money(net)}`)]}
      actions={[{ label: 'Pusulayı paylaş', busy: busy !== null, onPress: share }]}
    />
  );
}
