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
  kit,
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
import { type Counted, classOf, type LineClass, type LineEntry, problemOf, storedOf } from './line-entry';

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
  const entry = useSyncExternalStore(session.subscribe, () => session.entryOf(id));
  const stockThen = useSyncExternalStore(session.subscribe, () => session.stockWhenCounted(id));
  const product = useSyncExternalStore(session.subscribe, () => session.productOf(productVariantId));
  const isOpen = useSyncExternalStore(session.subscribe, session.isOpen);
  const code = product?.code ?? 'Ürün';
  const stored = storedOf(line);
  const { quantity, note } = entry ?? stored;
  const difference = DIFFERENCES[classOf(isOpen ? quantity : stored.quantity, systemQuantity)];

  return (
    <Panel style={styles.card} testID={`count-line-${code}`}>
      <SpaceBetween end={<StatusBadge {...difference} />}>
        <Strong>{product ? `${code} — ${product.name}` : code}</Strong>
      </SpaceBetween>
      <Muted>{`Sistem ${qty(systemQuantity, product?.unitName)}`}</Muted>
      {isOpen ? (
        <>
          <FieldRow>
            <DecimalField
              label="Sayılan"
              aria-label={`${code} sayılan`}
              value={quantity}
              onChange={(typed) => session.change(id, { quantity: typed })}
              error={entry && problemOf(entry)}
              hint={stockThen && `Sayıldığında stok ${qty(stockThen)} idi; yeniden bakın.`}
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
          {entry?.theirs && (
            <Decision mine={entry} theirs={entry.theirs} onDecide={(whose) => session.decide(id, whose)} />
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
const unsentValues = (entry: LineEntry | undefined) => entry && { 'Bu telefonda kalan': textOf(entry) };

const textOf = ({ quantity, note }: Counted) => joinTexts(quantity && qty(quantity), note) || 'Sayılmadı';

type DecisionProps = { mine: Counted; theirs: Counted; onDecide: (whose: 'mine' | 'theirs') => void };

/** Two phones have counted the line: somebody has to say which count holds. */
const Decision = ({ mine, theirs, onDecide }: DecisionProps) => (
  <View style={styles.decision}>
    <Notice tone="warning">{`Bu satırı başkası da saydı: ${textOf(theirs)}.`}</Notice>
    <ButtonRow>
      <TextButton label={`Onunki: ${textOf(theirs)}`} onPress={() => onDecide('theirs')} />
      <TextButton label={`Benimki: ${textOf(mine)}`} onPress={() => onDecide('mine')} />
    </ButtonRow>
  </View>
);

const styles = StyleSheet.create({
  card: { gap: 4 },
  decision: { ...kit.field },
});
