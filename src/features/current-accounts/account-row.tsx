/*
 * Draws one account as a card with its name, balance, status, code and type, and passes the
 * presses on to the card. It keeps no state: whether the account is a favorite or selected is told
 * by the caller.
 */
import type { CurrentAccountListItem } from '@/data';
import { Badge, View } from '@/design-system';
import { CURRENT_ACCOUNT_STATUS_LABELS, CURRENT_ACCOUNT_TYPE_LABELS } from '@/domain';
import { EnumBadge, kitStyles, Muted, money, RecordCard, type RecordCardProps, StatusBadge } from '@/ui';

/**
 * The keys are the status values themselves, as the badge looks up its tone by them.
 */
export const STATUS_TONES = { ACTIVE: 'success', PASSIVE: 'neutral', BLOCKED: 'error' } as const;

type AccountRowProps = Pick<RecordCardProps, 'selected' | 'onPress' | 'onLongPress'> & {
  account: CurrentAccountListItem;
  isFavorite: boolean;
};

/**
 * An absent balance reads "—", while a text such as "0.00" is not empty and is still written as
 * money. The hint about long presses appears only when a handler for them was given.
 */
export function AccountRow({ account, isFavorite, selected, ...press }: AccountRowProps) {
  const { code, name, type, status, phone, balance, currency, riskStatus } = account;
  return (
    <RecordCard
      title={`${isFavorite ? '★ ' : ''}${selected ? '✓ ' : ''}${name}`}
      amount={balance ? money(balance, currency) : '—'}
      badge={<EnumBadge value={status} labels={CURRENT_ACCOUNT_STATUS_LABELS} tones={STATUS_TONES} />}
      lines={[
        <View key="kind" style={[kitStyles.row, kitStyles.wrapRow]}>
          <Muted>{code}</Muted>
          <Badge label={CURRENT_ACCOUNT_TYPE_LABELS[type]} />
          {riskStatus === 'RISKY' && <StatusBadge label="Riskli" tone="error" />}
        </View>,
        phone,
      ]}
      selected={selected}
      longPressHint={press.onLongPress && 'Uzun basarak toplu işlem için seçin'}
      {...press}
    />
  );
}
