/*
 * Draws one line of a stock count and lets it be counted while the count is open. What is typed
 * goes to the session, which keeps it as the line's entry, and the card redraws from there; it
 * holds no state of its own. Where an entry disagrees with another phone or with the present
 * stock, buttons offer the values to choose from. Once the count is closed the card shows the
 * stored values, and beside them what never got saved.
 */
import { useSyncExternalStore } from 'react';
import type { StockCountLine } from '@/data';
import { StyleSheet, View } from '@/design-system';
import { STOCK_COUNT_LINE_NOTE_MAX } from '@/domain';
import {
  ButtonRow,
  DecimalField,
  FieldOrder,
  FieldRow,
  joinTexts,
  KeyValues,
  kitStyles,
  Muted,
  Notice,
  Panel,
  qty,
  SpaceBetween,
  StatusBadge,
  Strong,
  TextButton,
  TextField,
} from '@/ui';
import type { CountSession } from './count-session';
import {
  type Counted,
  classOf,
  isUnsaved,
  type LineClass,
  type LineEntry,
  movedFrom,
  problemOf,
  storedOf,
  sumOf,
} from './line-entry';

/**
 * One badge for each class that classOf can give; the Record type makes a new class without a
 * badge a type error.
 */
const DIFFERENCES: Record<LineClass, { label: string; tone: 'info' | 'warning' | 'success' | 'neutral' }> = {
  surplus: { label: 'Fazla', tone: 'info' },
  deficit: { label: 'Eksik', tone: 'warning' },
  equal: { label: 'Eşit', tone: 'success' },
  uncounted: { label: 'Sayılmadı', tone: 'neutral' },
};

type CountLineCardProps = { session: CountSession; line: StockCountLine };

/** A line of the count with its fields. It follows its own entry, so that a keystroke or a scan draws no other. */
export function CountLineCard({ session, line }: CountLineCardProps) {
  const { id, productVariantId, systemQuantity } = line;
  // React compares the snapshots by identity, so entryOf has to return the same object until the
  // entry changes. A new object on each call would make the card draw without end.
  const entry = useSyncExternalStore(session.subscribe, () => session.entryOf(id));
  const movedTo = useSyncExternalStore(session.subscribe, () => session.movedTo(line));
  const product = useSyncExternalStore(session.subscribe, () => session.productOf(productVariantId));
  const isOpen = useSyncExternalStore(session.subscribe, session.isOpen);
  const code = product?.code ?? 'Ürün';
  const stored = storedOf(line);
  // A line that nobody has touched on this phone has no entry and shows what is stored.
  const { quantity, note } = entry ?? stored;
  // While the count is open the badge follows the typing. Afterwards it goes by the stored
  // quantity, as an unsent one no longer counts.
  const difference = DIFFERENCES[classOf(isOpen ? quantity : stored.quantity, systemQuantity)];

  return (
    <Panel style={styles.card} testID={`count-line-${code}`}>
      <SpaceBetween end={<StatusBadge {...difference} />}>
        <Strong>{product ? `${code} — ${product.name}` : code}</Strong>
      </SpaceBetween>
      <Muted>
        {joinTexts(
          `Sistem ${qty(systemQuantity, product?.unitName)}`,
          movedTo && `sayıldıktan sonra ${qty(movedTo, product?.unitName)} oldu`,
        )}
      </Muted>
      {isOpen ? (
        <>
          <FieldRow>
            <DecimalField
              label="Sayılan"
              aria-label={`${code} sayılan`}
              value={quantity}
              onChange={(typed) => session.change(id, { quantity: typed })}
              error={entry && problemOf(entry)}
            />
            {/* Enter leads from count to count, past the notes. */}
            <FieldOrder>
              <TextField
                label="Satır notu"
                aria-label={`${code} satır notu`}
                maxLength={STOCK_COUNT_LINE_NOTE_MAX}
                value={note}
                onChange={(typed) => session.change(id, { note: typed })}
              />
            </FieldOrder>
          </FieldRow>
          {entry && (
            <Decision entry={entry} line={line} onDecide={(counted) => session.decide(id, counted)} />
          )}
        </>
      ) : (
        <KeyValues
          values={{
            Sayılan: qty(stored.quantity, product?.unitName),
            'Satır notu': stored.note,
            ...unsentValues(entry),
          }}
        />
      )}
    </Panel>
  );
}

/** What can't be saved any more, as the count was approved without it. */
const unsentValues = (entry: LineEntry | undefined) =>
  entry && isUnsaved(entry) && { 'Bu telefonda kalan': textOf(entry) };

/**
 * Joins the quantity and the note, leaving out what is empty. With neither, the line reads as not
 * counted, so a button or notice never ends in a blank.
 */
const textOf = ({ quantity, note }: Counted) => joinTexts(quantity && qty(quantity), note) || 'Sayılmadı';

type DecisionProps = { entry: LineEntry; line: StockCountLine; onDecide: (counted: Counted) => void };

/** Somebody has to say what holds where two phones have counted a line, or its stock has moved before it was saved. */
function Decision({ entry, line, onDecide }: DecisionProps) {
  // Here theirs is what another phone has counted for the line, while quantity and note are this
  // phone's own.
  const { theirs, quantity, note } = entry;
  const mine = { quantity, note };
  // The stock that this phone saw while counting, if it differs from the line's present one.
  const stockThen = movedFrom(entry, line);
  const sum = sumOf(entry);
  // Without a disagreement there is nothing to decide. If both kinds occur at once, the other
  // phone's count comes first in the notice and in the labels below.
  if (!theirs && !stockThen) return null;
  // The label shows the very values that the button passes on, so nobody chooses blindly.
  const choice = (label: string, counted: Counted) => (
    <TextButton label={`${label}: ${textOf(counted)}`} onPress={() => onDecide(counted)} />
  );
  // The other phone's value gets a button when it reads differently from one's own; for two equal
  // counts it would offer the same thing twice. One's own is offered in either case, since
  // pressing it is also how a count is confirmed after the stock has moved.
  return (
    <View style={styles.decision}>
      <Notice tone="warning">
        {theirs
          ? `Bu satırı başkası da saydı: ${textOf(theirs)}.`
          : `Siz sayarken stok ${qty(stockThen)} görünüyordu, şimdi ${qty(line.systemQuantity)}. Yeniden bakın.`}
      </Notice>
      <ButtonRow>
        {theirs && textOf(theirs) !== textOf(mine) && choice('Onunki', theirs)}
        {choice(theirs ? 'Benimki' : 'Miktar doğru', mine)}
        {sum && choice('Toplamı', sum)}
      </ButtonRow>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 4 },
  decision: { ...kitStyles.field },
});
