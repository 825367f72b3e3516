/*
 * Lists approval requests by box and lets the user decide on them or withdraw them. The chosen tab
 * is the key of the list query, so switching tabs loads another list, and each request is drawn by
 * its own panel. Whether a panel offers a decision or a withdrawal comes from the flags on the
 * request, not from a check on the screen. After a decision the panel asks the service how the
 * request ended and reports it in a message, because a recorded approval may still end in a
 * failure.
 */
import { useState } from 'react';
import { Decision, type Verdict } from '@/business/decision';
import { Permission, usePermissions, useQuery } from '@/data';
import { View } from '@/design-system';
import { APPROVAL_STATUS_LABELS, APPROVAL_SUBJECT_META } from '@/domain';
import { type ApprovalBox, type ApprovalRequest, approvalsApi } from '@/features/approvals/approvals-api';
import {
  Button,
  dateTime,
  EnumBadge,
  joinTexts,
  kitStyles,
  Muted,
  money,
  Panel,
  QueryList,
  RecordNameContext,
  ScrollTabs,
  SpaceBetween,
  Strong,
  showError,
  showSuccess,
  useAction,
} from '@/ui';

const OWN_BOXES: { key: ApprovalBox; label: string }[] = [
  { key: 'inbox', label: 'Onayımı bekleyen' },
  { key: 'mine', label: 'Taleplerim' },
];
/**
 * Builds on the two own boxes so that their order and labels stay the same for everybody. The
 * const assertion keeps the key as the literal 'all', which the tabs need to match ApprovalBox.
 */
const ALL_BOXES = [...OWN_BOXES, { key: 'all', label: 'Tümü' } as const];

const EMPTY_INBOX = {
  title: 'Onayınızı bekleyen işlem yok.',
  description: 'Onay kuralına takılan sipariş, fatura ve ödemeler burada listelenir.',
};

/**
 * The 'all' tab is offered to holders of SETTINGS_UPDATE; others see the inbox and their own
 * requests. The inbox opens first and has an empty text of its own, while the other boxes share a
 * short one.
 */
export default function ApprovalsScreen() {
  const { can } = usePermissions();
  const [box, setBox] = useState<ApprovalBox>('inbox');
  return (
    <QueryList
      query={useQuery(approvalsApi.list(box))}
      head={
        <ScrollTabs
          tabs={can(Permission.SETTINGS_UPDATE) ? ALL_BOXES : OWN_BOXES}
          active={box}
          onChange={setBox}
        />
      }
      empty={box === 'inbox' ? EMPTY_INBOX : { title: 'Talep yok.' }}
    >
      {(request) => <RequestPanel request={request} />}
    </QueryList>
  );
}

function RequestPanel({ request }: { request: ApprovalRequest }) {
  const { id, subject, title, status, amount, currency, requestedByName, createdAt } = request;
  const { approverNames, decidedByName, decisionNote, error, canDecide, canCancel } = request;
  // Withdrawing goes through run, and while busy is not null the decision controls are disabled
  // too, so a request cannot be decided while its withdrawal is under way.
  const { busy, run } = useAction();
  const { can } = usePermissions();

  /** Says how it ended on the screen: the request leaves the inbox, and its panel with it. */
  const decide = async (verdict: Verdict, note: string) => {
    // The decision must be saved before the outcome is read below. An empty note is left out of
    // the body instead of being sent as an empty text.
    await approvalsApi.decide(id, verdict, note ? { note } : {});
    // The lookup has to use a box this user can read, by the same permission that governs the
    // 'all' tab above.
    const box = can(Permission.SETTINGS_UPDATE) ? 'all' : 'mine';
    // These two names hide the panel's own status and error, which still describe the request as
    // it was before the decision.
    const { status, error } = await approvalsApi.outcome(id, box);
    // When the lookup brings back no status, the message falls back to saying that the decision
    // was recorded, followed by the title and the amount as usual.
    const outcome = status ? APPROVAL_STATUS_LABELS[status] : 'Kararınız kaydedildi';
    const text = joinTexts(outcome, title, money(amount, currency));
    // FAILED is the one outcome shown as an error, with its reason added. A rejection is a
    // decision that went through, so it is reported as a success.
    if (status === 'FAILED') showError(joinTexts(text, error));
    else showSuccess(text);
  };
  return (
    <Panel>
      <SpaceBetween
        end={
          <EnumBadge
            value={status}
            labels={APPROVAL_STATUS_LABELS}
            tones={{
              PENDING: 'warning',
              APPROVED: 'success',
              EXECUTED: 'success',
              REJECTED: 'error',
              FAILED: 'error',
            }}
          />
        }
      >
        {APPROVAL_SUBJECT_META[subject].label}
      </SpaceBetween>
      <SpaceBetween end={<Strong>{money(amount, currency)}</Strong>}>
        <Strong>{title}</Strong>
      </SpaceBetween>
      <View style={kitStyles.flex}>
        <Muted>{joinTexts(requestedByName, dateTime(createdAt))}</Muted>
        <Muted>{`Onaylayıcı: ${approverNames.join(', ')}`}</Muted>
        {(decidedByName || decisionNote || error) && (
          <Muted>{joinTexts(decidedByName, decisionNote && `“${decisionNote}”`, error)}</Muted>
        )}
      </View>
      {canDecide && (
        <RecordNameContext value={title}>
          <Decision decide={decide} disabled={busy !== null} />
        </RecordNameContext>
      )}
      {canCancel && (
        <Button
          label="Talebi geri çek"
          variant="secondary"
          loading={busy !== null}
          onPress={() => run('cancel', () => approvalsApi.cancel(id))}
        />
      )}
    </Panel>
  );
}
