/*
 * Shows one leave request as a card and offers actions only while it is PENDING. On the `mine` tab
 * the title is the kind of leave and the one action withdraws the request at once. On the other
 * tab the title is the employee, and approving or rejecting goes through a ConfirmAction first.
 * The single `asking` state decides which of the two dialogs is visible, and both send their
 * answer through `decide`.
 */
import { useState } from 'react';
import { type DecideLeaveRequest, LEAVE_STATUS_LABELS, LEAVE_TYPE_LABELS } from '@/domain';
import { ConfirmAction, date, EnumBadge, joinTexts, RecordCard, useAction } from '@/ui';
import { type LeaveRow, type LeaveTab, leaves } from './leaves-api';

const TONES = { PENDING: 'warning', APPROVED: 'success', REJECTED: 'error' } as const;

/** A request for leave, with what the user may do about it. */
export function LeaveCard({ leave, tab }: { leave: LeaveRow; tab: LeaveTab }) {
  const { id, employee, type, startDate, endDate, days, status, note, decisionNote, remainingDays } = leave;
  const { busy, run } = useAction();
  // One value for both dialogs, so they can't be open together; undefined means neither.
  const [asking, ask] = useState<'approve' | 'reject'>();
  const close = () => ask(undefined);
  const isMine = tab === 'mine';
  const isOpen = status === 'PENDING';
  const decide = (decision: DecideLeaveRequest) => leaves.decide(id, decision);
  // On the user's own tab the title already names the type, so false stands in its place here.
  const period = joinTexts(
    !isMine && LEAVE_TYPE_LABELS[type],
    `${date(startDate)} – ${date(endDate)}`,
    `${days} iş günü`,
  );
  // Compared with undefined rather than tested for truth, so a balance of 0 still reads "Kalan
  // yıllık izin 0 gün".
  const remaining = !isMine && remainingDays !== undefined && `Kalan yıllık izin ${remainingDays} gün`;
  return (
    <>
      <RecordCard
        title={isMine ? LEAVE_TYPE_LABELS[type] : employee.fullName}
        badge={<EnumBadge value={status} labels={LEAVE_STATUS_LABELS} tones={TONES} />}
        lines={[period, remaining, decisionNote ?? note]}
        actions={[
          isOpen &&
            isMine && {
              label: 'Talebi geri çek',
              busy: busy !== null,
              onPress: () => run('withdraw', () => leaves.withdraw(id), { pending: null }),
            },
          isOpen &&
            !isMine && {
              label: 'Onayla',
              onPress: () => ask('approve'),
            },
          isOpen &&
            !isMine && {
              label: 'Reddet',
              destructive: true,
              inSight: true,
              onPress: () => ask('reject'),
            },
        ]}
      />
      <ConfirmAction
        visible={asking === 'approve'}
        title={`${employee.fullName} izni onaylansın mı?`}
        description={`${joinTexts(period, remaining)}. Günler puantaja işlenir; onay geri alınamaz.`}
        confirmLabel="Onayla"
        action={() => decide({ decision: 'APPROVED' })}
        onClose={close}
      />
      <ConfirmAction
        visible={asking === 'reject'}
        title={`${employee.fullName} talebi reddedilsin mi?`}
        confirmLabel="Reddet"
        destructive
        reasonLabel="Neden"
        reasonMinLength={3}
        action={(reason) => decide({ decision: 'REJECTED', note: reason })}
        onClose={close}
      />
    </>
  );
}
