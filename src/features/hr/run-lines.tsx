import { setQueryData, useQuery } from '@/data';
import { View } from '@/design-system';
import { shareFile } from '@/devices/share';
import {
  Button,
  joinTexts,
  longMonth,
  Muted,
  money,
  QueryView,
  RecordCard,
  SectionTitle,
  useAction,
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
  const { busy, run: act } = useAction();
  const approve = () =>
    act('approve', async () => setQueryData(payroll.run(id), await payroll.approve(id)), {
      success: 'Bordro onaylandı.',
      fallback: 'Onaylanamadı.',
    });
  return (
    <QueryView query={useQuery(payroll.run(id))}>
      {(run) => (
        <>
          <View onLayout={({ nativeEvent }) => onPlaced(nativeEvent.layout.y)}>
            <SectionTitle>{`${longMonth(run.period)} çalışanları`}</SectionTitle>
          </View>
          {mayApprove && run.status === 'DRAFT' && (
            <Button label="Bordroyu onayla" loading={busy !== null} onPress={approve} />
          )}
          {run.lines?.map((line) => (
            <LineCard key={line.id} run={run} line={line} />
          ))}
          <Muted>Ödeme, Excel ve yasal parametreler web/masaüstü panelinde (Personel › Bordro).</Muted>
        </>
      )}
    </QueryView>
  );
}

type LineCardProps = { run: PayrollRun; line: PayrollLine };

function LineCard({ run, line: { id, employeeName, paidDays, gross, net, payable } }: LineCardProps) {
  const { busy, run: act } = useAction();
  const share = () =>
    act(
      'share',
      async () => {
        // No system takes all of these in a file's name.
        const name = `bordro-${run.period}-${employeeName}.pdf`.replace(/[\\/:*?"<>|\s]+/g, '-');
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
