/*
 * Shows one cheque or note with its details, its history and the actions that can be taken on it.
 * RecordRoute reads the record and ChequeDetail turns its `availableActions` into buttons; a press
 * only stores the action, and that opens the sheet for it. Which action may follow which status is
 * not decided here but comes with the record.
 */
import { useState } from 'react';
import { Permission, usePermissions } from '@/data';
import {
  CHEQUE_NOTE_ACTION_LABELS,
  CHEQUE_NOTE_DIRECTION_LABELS,
  CHEQUE_NOTE_KIND_LABELS,
  CHEQUE_NOTE_REASON_ACTIONS,
  CHEQUE_NOTE_STATUS_LABELS,
  type ChequeNoteAction,
  knownTo,
} from '@/domain';
import { ChequeActionSheet } from '@/features/cheques/cheque-action-sheet';
import { ChequeBadge } from '@/features/cheques/cheque-badge';
import { type ChequeNoteEvent, type ChequeNoteRecord, cheques } from '@/features/cheques/cheques-api';
import { turkishLowerCase } from '@/lib';
import {
  date,
  joinTexts,
  KeyValues,
  money,
  Panel,
  RecordCard,
  RecordRoute,
  RecordScreen,
  SectionTitle,
} from '@/ui';

export default function ChequeDetailScreen() {
  return <RecordRoute read={cheques.detail}>{(cheque) => <ChequeDetail cheque={cheque} />}</RecordRoute>;
}

function ChequeDetail({ cheque }: { cheque: ChequeNoteRecord }) {
  const { direction, kind, portfolioNumber, availableActions, events } = cheque;
  const { can } = usePermissions();
  // The sheet also needs the record to go on offering the chosen action. When a newly read record
  // has dropped it, the sheet disappears even though `chosen` is still set.
  const [chosen, setChosen] = useState<ChequeNoteAction>();
  // Without CASH_TRANSACT the list is empty and the record can only be read. Actions that are
  // listed as needing a reason are the ones marked destructive.
  const actions = (
    can(Permission.CASH_TRANSACT) ? knownTo(CHEQUE_NOTE_ACTION_LABELS, availableActions) : []
  ).map((action) => ({
    label: CHEQUE_NOTE_ACTION_LABELS[action],
    destructive: CHEQUE_NOTE_REASON_ACTIONS.includes(action),
    onPress: () => setChosen(action),
  }));
  const kindName = turkishLowerCase(CHEQUE_NOTE_KIND_LABELS[kind]);
  // The first action that is not destructive is put forward and the others keep their order: of a
  // destructive A, then B and C, B is `next` and A and C remain. If all are destructive, `next` is
  // undefined and none is taken out. The filter compares objects, which works because both come
  // from this same array.
  const next = actions.find(({ destructive }) => !destructive);

  return (
    <RecordScreen
      title={`${CHEQUE_NOTE_DIRECTION_LABELS[direction]} ${kindName} ${portfolioNumber}`}
      subtitle={cheque.currentAccount.name}
      amount={money(cheque.amount, cheque.currency)}
      badge={<ChequeBadge {...cheque} />}
      next={next}
      actions={actions.filter((action) => action !== next)}
      testID="cheque"
    >
      <Panel>
        <KeyValues values={describe(cheque)} />
      </Panel>
      <SectionTitle>Geçmiş</SectionTitle>
      {events.map((event) => (
        <EventCard key={event.id} event={event} />
      ))}
      {chosen && availableActions.includes(chosen) && (
        <ChequeActionSheet cheque={cheque} action={chosen} onClose={() => setChosen(undefined)} />
      )}
    </RecordScreen>
  );
}

/**
 * A negative `daysToDue` means the due date has passed and is turned positive for the text: 0
 * gives "0 gün kaldı" and -3 gives "3 gün geçti". The branch appears only together with a bank
 * name.
 */
const describe = ({
  dueDate,
  daysToDue,
  serialNumber,
  drawerName,
  bankName,
  bankBranch,
  cashAccount,
  endorsedTo,
}: ChequeNoteRecord) => ({
  Vade: `${date(dueDate)} (${daysToDue >= 0 ? `${daysToDue} gün kaldı` : `${-daysToDue} gün geçti`})`,
  'Seri no': serialNumber,
  Keşideci: drawerName,
  Banka: bankName && (bankBranch ? `${bankName} / ${bankBranch}` : bankName),
  Hesap: cashAccount?.name,
  'Ciro edilen': endorsedTo?.name,
});

function EventCard({ event }: { event: ChequeNoteEvent }) {
  const { toStatus, eventDate, createdByName, cashTransaction, note } = event;
  return (
    <RecordCard
      title={CHEQUE_NOTE_STATUS_LABELS[toStatus]}
      lines={[joinTexts(date(eventDate), createdByName, cashTransaction?.documentNumber), note]}
    />
  );
}
