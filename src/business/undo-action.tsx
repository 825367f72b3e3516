import type { ReactNode } from 'react';
import { Text } from '@/design-system';
import type { NamedRecord, Undoing, UndoneEffect } from '@/domain';
import {
  ConfirmAction,
  type ConfirmActionProps,
  joinSentences,
  joinTexts,
  kitStyles,
  money,
  Notice,
  qty,
} from '@/ui';
import { nameOf, RecordLink, SheetLink } from './record-link';

type UndoActionProps<Answer> = Omit<
  ConfirmActionProps<Answer>,
  'visible' | 'description' | 'destructive' | 'canConfirm'
> & {
  /** What goes back, in the words of this kind of record. */
  effect?: string;
  undoing?: Undoing;
  /** What else the screen has to say of it, such as a `ShortTill`. */
  children?: ReactNode;
};

/** What goes back with an invoice, where the service doesn't say more. */
export const INVOICE_UNDONE: Undoing = { effects: ['STOCK', 'ACCOUNT'] };

/**
 * Asks before a record is undone: it says what goes back with it and what stays. Where the service would refuse,
 * it says why, with the way to what stands in the way.
 */
export function UndoAction<Answer>({
  effect,
  undoing = {},
  reasonLabel,
  children,
  ...question
}: UndoActionProps<Answer>) {
  const { obstacle, kept = [], keptMoney } = undoing;
  const { onClose } = question;
  const text = textOf(undoing, effect);
  return (
    <ConfirmAction
      {...question}
      visible
      destructive
      canConfirm={!obstacle}
      reasonLabel={obstacle ? undefined : reasonLabel}
      description={
        obstacle ? (
          <>
            <Notice tone="warning">{obstacle.reason}</Notice>
            {obstacle.record && <RecordLink record={obstacle.record} onOpen={onClose} />}
          </>
        ) : (
          <>
            {text !== '' && <Text style={kitStyles.body}>{text}</Text>}
            {kept.map((record) => (
              <RecordLink key={record.id} record={record} subtitle="Geçerli kalır" onOpen={onClose} />
            ))}
            {keptMoney && (
              <SheetLink
                address={`/current-accounts/${keptMoney.currentAccount.id}`}
                title={keptMoney.currentAccount.name}
                subtitle={`${keptMoney.isCollected ? 'Tahsil edilen' : 'Ödenen'} ${money(keptMoney.amount, keptMoney.currency)} carinin hesabında kalır.`}
                onOpen={onClose}
              />
            )}
            {children}
          </>
        )
      }
    />
  );
}

const EFFECTS: Record<UndoneEffect, string> = { STOCK: 'stok', ACCOUNT: 'cari', CASH: 'kasa' };

/** "Stok ve cari etkileri ters kayıtla geri alınır." */
function effectText(effects: readonly UndoneEffect[]) {
  const names = effects.map((effect) => EFFECTS[effect]);
  const text = [names.slice(0, -1).join(', '), names.at(-1)].filter(Boolean).join(' ve ');
  if (!text) return 'Stok ve cari hesap değişmez.';
  const noun = names.length > 1 ? 'etkileri' : 'etkisi';
  return `${text.charAt(0).toUpperCase()}${text.slice(1)} ${noun} ters kayıtla geri alınır.`;
}

const namesOf = (records: readonly NamedRecord[]) => joinTexts(...records.map(nameOf));

function textOf(
  { effects, cancelled = [], reopened = [], shortages = [] }: Undoing,
  effect = effects && effectText(effects),
) {
  const goods = shortages.map(({ productName, quantity }) => `${productName} ${qty(quantity)}`);
  return joinSentences(
    effect,
    cancelled.length > 0 && `Birlikte iptal edilir: ${namesOf(cancelled)}.`,
    reopened.length > 0 && `Yeniden açılır: ${namesOf(reopened)}.`,
    goods.length > 0 && `Stok eksiye düşer: ${joinTexts(...goods)}.`,
  );
}
