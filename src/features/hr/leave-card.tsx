import { useState } from 'react';
import { LEAVE_STATUS_LABELS, LEAVE_TYPE_LABELS } from '@/domain';
import { ConfirmAction, date, EnumBadge, joinTexts, RecordCard, tellConflict, useAction } from '@/ui';
import { type LeaveRow, type LeaveTab, leaves } from './leaves-api';

const TONES = { PENDING: 'warning', APPROVED: 'success', REJECTED: 'error' } as const;

/** A request for leave, with what the user may do about it. */
export function LeaveCard({ leave, tab }: { leave: LeaveRow; tab: LeaveTab }) {
  const { id, employee, type, startDate, endDate, days, status, note, decisionNote } = leave;
  const { busy, run } = useAction();
  const [isRejecting, setRejecting] = useState(false);
  const [isSettled, setSettled] = useState(false);
  const isMine = tab === 'mine';
  const isOpen = status === 'PENDING';
  /** Nothing more can be done about the request, though the list may take a while to be read again. */
  const settle = async (step: Promise<unknown>) => {
    await step;
    setSettled(true);
  };
  const act = (key: string, action: () => Promise<unknown>) =>
    run(key, () => settle(action()), { pending: null });
  return (
    <>
      <RecordCard
        title={isMine ? LEAVE_TYPE_LABELS[type] : employee.fullName}
        badge={<EnumBadge value={status} labels={LEAVE_STATUS_LABELS} tones={TONES} />}
        lines={[
          joinTexts(
            !isMine && LEAVE_TYPE_LABELS[type],
            `${date(startDate)} – ${date(endDate)}`,
            `${days} iş günü`,
          ),
          decisionNote ?? note,
        ]}
        actions={[
          isOpen &&
            isMine && {
              label: 'Talebi geri çek',
              busy: busy !== null,
              disabled: isSettled,
              onPress: () => act('withdraw', () => leaves.withdraw(id)),
            },
          isOpen &&
            !isMine && {
              label: 'Onayla',
              busy: busy !== null,
              disabled: isSettled,
              onPress: () => act('approve', () => leaves.decide(id, { decision: 'APPROVED' })),
            },
          isOpen &&
            !isMine && {
              label: 'Reddet',
              destructive: true,
              inSight: true,
              disabled: busy !== null || isSettled,
              onPress: () => setRejecting(true),
            },
        ]}
      />
      <ConfirmAction
        visible={isRejecting}
        title={`${employee.fullName} talebi reddedilsin mi?`}
        confirmLabel="Reddet"
        destructive
        reasonLabel="Neden"
        reasonMinLength={3}
        action={(reason) => settle(tellConflict(leaves.decide(id, { decision: 'REJECTED', note: reason })))}
        onClose={() => setRejecting(false)}
      />
    </>
  );
}
