/*
 * Takes the payment for a cart: cash, card or both, with the change or the missing amount worked
 * out as somebody types. The sheet holds no amounts itself. The choice comes in, paymentOf turns
 * it into two amounts, settle compares them with what is due, and each edit goes out through
 * onChange. A scan is still taken while the sheet is open, so the amount due may change under a
 * choice already made.
 */
import type { ReactNode } from 'react';
import type { QueryResult } from '@/data';
import { View } from '@/design-system';
import { ScanArea } from '@/devices/scan-area';
import { toTypedNumber } from '@/lib';
import {
  AmountField,
  BottomSheet,
  Button,
  Chip,
  FieldRow,
  kitStyles,
  type LocalAction,
  Muted,
  money,
  Notice,
  RefreshError,
  StatTile,
  useDebounced,
} from '@/ui';
import { type PaymentChoice, paymentOf, settle } from './cart';
import type { RetailSettings } from './retail-api';

/** Until then nobody misses the answer. */
const PATIENCE_MS = 1000;

type PaymentSheetProps = {
  visible: boolean;
  due: number;
  /** What the cashier has to know of the cart, such as new prices. */
  notices: readonly string[];
  /** Names what was scanned and isn't in the cart. */
  missed: ReactNode;
  /** The customer may take something more along. */
  onScan: (code: string) => void;
  /** Asks for the campaigns again, where nobody knows what they take off. */
  askForDiscount: (() => void) | undefined;
  choice: PaymentChoice;
  onChange: (choice: PaymentChoice) => void;
  /** Whether the amount due may still change. */
  pending: boolean;
  settings: QueryResult<RetailSettings>;
  action: LocalAction;
  onClose: () => void;
  onPay: () => void;
};

export function PaymentSheet({
  visible,
  due,
  notices,
  missed,
  onScan,
  askForDiscount,
  choice,
  onChange,
  pending,
  settings,
  action: { busy, error },
  onClose,
  onPay,
}: PaymentSheetProps) {
  // 'BY_CARD' becomes amounts here. An edit of either field starts from these and sends them up as
  // a plain payment, after which the card amount no longer follows the amount due.
  const payment = paymentOf(choice, due);
  // The delayed value alone would still be true for a while after the answer has come; the second
  // check takes the text away at once.
  const isSlow = useDebounced(pending, PATIENCE_MS) && pending;
  // With 100 due and 60 by card, rest is 40, which blank cash stands for, so change is 0. With 50
  // typed as cash and no card, change is -50 and isShort holds. Text that is no number makes
  // change NaN, for which isShort is false, so the button has to check for NaN as well.
  const { rest, change, isShort } = settle(due, payment);
  // While the settings are missing there is no card field, but cash can be taken.
  const takesCards = Boolean(settings.data?.cardAccount);
  return (
    <BottomSheet
      visible={visible}
      title={`Ödeme · ${money(due)}`}
      // The cart stays as it is until the sale has ended.
      onClose={() => !busy && onClose()}
      error={error}
      footer={
        <Button
          label="Satışı tamamla"
          size="large"
          disabled={isShort || Number.isNaN(change) || pending}
          loading={busy !== null}
          onPress={onPay}
        />
      }
    >
      <ScanArea onScan={onScan}>
        {notices.map((text, index) => (
          <Notice key={String(index)} tone="warning">
            {text}
          </Notice>
        ))}
        {missed}
        {askForDiscount && (
          <RefreshError
            message="Kampanya indirimi hesaplanamadı. Bu haliyle satış indirimsiz kaydedilir."
            onRetry={askForDiscount}
          />
        )}
        <FieldRow>
          <AmountField
            label="Alınan nakit"
            placeholder={toTypedNumber(rest.toFixed(2), { isAmount: true })}
            value={payment.cash}
            onChange={(cash) => onChange({ ...payment, cash })}
          />
          {takesCards && (
            <AmountField
              label="Kart"
              placeholder="0"
              value={payment.card}
              onChange={(card) => onChange({ ...payment, card })}
            />
          )}
        </FieldRow>
        {takesCards && (
          <View style={kitStyles.wrapRow}>
            <Chip label="Tamamı kart" selected={choice === 'BY_CARD'} onPress={() => onChange('BY_CARD')} />
          </View>
        )}
        {!settings.data && settings.error && (
          <RefreshError message={settings.error} onRetry={settings.refresh} />
        )}
        <View style={kitStyles.row}>
          {isShort ? (
            <StatTile label="Eksik" tone="warning" value={money(-change)} />
          ) : (
            <StatTile label="Para üstü" value={Number.isNaN(change) ? '—' : money(Math.max(0, change))} />
          )}
        </View>
        {isSlow && <Muted>Sepet hesaplanıyor…</Muted>}
      </ScanArea>
    </BottomSheet>
  );
}
