/*
 * Draws the user's working day from one time clock status: whether they are in, how long they have
 * worked today and today's punches. The same status feeds two places: the body shows either the
 * day or the reason there is none, and the footer offers the punch buttons under the same two
 * conditions, the feature being enabled and an employee name being present.
 */
import { useQuery } from '@/data';
import { Text } from '@/design-system';
import { PunchButtons } from '@/features/hr/punch-buttons';
import { clockTime, PUNCH_LABELS } from '@/features/hr/punch-texts';
import { type TimeClockPunch, type TimeClockStatus, timeClock } from '@/features/hr/time-clock-api';
import { kitStyles, Muted, Panel, QueryScreen, RecordCard, StatusBadge } from '@/ui';

export default function TimeClockScreen() {
  const query = useQuery(timeClock.status());
  // Also read out here because the footer is built beside the body; it is undefined until the
  // query has data, hence the optional chaining.
  const { data: status } = query;
  return (
    <QueryScreen
      query={query}
      footer={status?.enabled && status.employeeName && <PunchButtons status={status} />}
    >
      {(status) => {
        if (!status.enabled) return <Muted>Mesai takibi bu şirkette açık değil.</Muted>;
        if (!status.employeeName) {
          return (
            <Muted>
              Kullanıcınız bir personel kartına bağlı değil; İK’dan personel kartınıza kullanıcınızı
              eklemesini isteyin.
            </Muted>
          );
        }
        return <Day status={status} />;
      }}
    </QueryScreen>
  );
}

/** Whether the user is at work, and since when. */
function Day({ status }: { status: TimeClockStatus }) {
  // nextType is the punch that comes next, so 'OUT' means that the user is in now.
  const { employeeName, nextType, workedMinutesToday, locations, today } = status;
  // Whole hours; the remainder follows in the text: 135 minutes give 2 and 15, shown as "2 sa 15
  // dk".
  const hours = Math.floor(workedMinutesToday / 60);
  return (
    <>
      <RecordCard
        title={employeeName}
        badge={
          nextType === 'OUT' ? (
            <StatusBadge label="İçeridesiniz" tone="success" />
          ) : (
            <StatusBadge label="Dışarıdasınız" />
          )
        }
        lines={[`Bugün: ${hours} sa ${workedMinutesToday % 60} dk`]}
      />
      <Muted>
        {locations.length > 0
          ? `İşyeri: ${locations.map(({ name }) => name).join(', ')}`
          : 'Ofisteki ekranda dakikada bir yenilenen QR kodu okutun.'}
      </Muted>
      {today.length > 0 && (
        <Panel>
          {today.map((punch) => (
            <Text key={punch.id} style={kitStyles.body}>
              {punchText(punch)}
            </Text>
          ))}
        </Panel>
      )}
    </>
  );
}

function punchText({ at, type, method, locationName, flagged }: TimeClockPunch): string {
  // The place is named only for punches made without a QR code; a null name falls back to the
  // general word.
  const way = method === 'QR' ? 'QR' : (locationName ?? 'Konum');
  return `${clockTime(at)} — ${PUNCH_LABELS[type]} (${way})${flagged ? ' · doğrulanamadı' : ''}`;
}
