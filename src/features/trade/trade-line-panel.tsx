/*
 * Draws one trade line as a panel with all its fields open and a button that removes it. It holds
 * no state: what it shows is derived from the line on each drawing, and edits go to the parent as
 * the line's key with the members that changed. Being memoized, it is skipped as long as the props
 * are the same by reference, so the parent has to replace a changed line with a new object and
 * leave the others untouched.
 */
import { memo } from 'react';
import { View } from '@/design-system';
import { toTypedNumber } from '@/lib';
import {
  Chip,
  DecimalField,
  FieldRow,
  IconButton,
  kit,
  money,
  Panel,
  PickerField,
  type PickerOption,
  SectionTitle,
  skipOffscreen,
  TextField,
} from '@/ui';
import { withPrice } from './line-sources';
import type { TradeLineDraft } from './trade-lines';

type TradeLinePanelProps = {
  line: TradeLineDraft;
  /** From 1. */
  position: number;
  /** The document's. */
  currency: string;
  /** What holds for the price's currency while the line names no rate of its own. */
  knownRate?: string;
  /**
   * Should be the same array from one drawing to the next; a fresh one would redraw every panel.
   */
  taxRates: readonly PickerOption[];
  /** Absent while nothing is wrong with the line. */
  errorAt?: (path: string) => string | undefined;
  /**
   * Takes the key so that one function can serve all the lines. A closure made for each line on
   * every drawing would defeat the memo.
   */
  onChange: (key: string, changes: Partial<TradeLineDraft>) => void;
  onRemove: (key: string) => void;
};

// As high as the fields that every line has.
const resting = skipOffscreen(289);

/** One line of the form. It is drawn again only when something in it changes: a document may have hundreds. */
export const TradeLinePanel = memo(function TradeLinePanel({
  line,
  position,
  currency,
  knownRate,
  taxRates,
  errorAt,
  onChange,
  onRemove,
}: TradeLinePanelProps) {
  // Without a product id the line is a free one, and the heading says so instead of giving a code.
  const { productId, productCode, unitPrice, priceCurrency, priceRate, priceLevels } = line;
  // Names the currency only where it differs from the document's. It then appears as the price's
  // hint and in the label of the rate field.
  const quotedIn = priceCurrency && priceCurrency !== currency ? priceCurrency : undefined;
  // What the lira is worth follows from the document's own rate.
  const asksRate = quotedIn && (quotedIn !== 'TRY' || priceRate !== '');
  // Tells which rate will be used if the field stays empty. Once the line has a rate, or when none
  // is known, there is no hint and the rate field is marked as required.
  const rateHint =
    !priceRate && knownRate ? `Boş bırakılırsa ${toTypedNumber(knownRate)} kullanılır.` : undefined;
  // Passes on only the members that changed; merging them into the line is left to the parent.
  const change = (changes: Partial<TradeLineDraft>) => onChange(line.key, changes);
  // Error paths count from 0 but positions from 1: the quantity of the third line is looked up as
  // 'lines.2.quantity'. A wrong position would show another line's errors here.
  const error = (name: string) => errorAt?.(`lines.${position - 1}.${name}`);
  // Held back while the hint offers a rate. When the currency is lira and its rate isn't asked
  // for, the price field carries this error.
  const rateError = rateHint ? undefined : error('priceRate');

  // Some fields answer for two paths: the discount also shows an error on the discount amount,
  // which has no field, and the serial numbers show one on the list or on its first entry. A
  // listed price counts as selected when its number and currency both match, so '100' and '100.00'
  // are the same.
  return (
    <Panel style={resting}>
      <SectionTitle
        action={<IconButton label={`${position}. satırı sil`} glyph="✕" onPress={() => onRemove(line.key)} />}
      >
        {`${position}. ${productId ? productCode : 'Serbest satır'}`}
      </SectionTitle>
      <TextField
        label="Açıklama"
        required
        maxLength={500}
        value={line.description}
        onChange={(description) => change({ description })}
        error={error('description')}
      />
      <FieldRow>
        <DecimalField
          label="Miktar"
          selectTextOnFocus
          value={line.quantity}
          onChange={(quantity) => change({ quantity })}
          error={error('quantity')}
        />
        <DecimalField
          label="Birim fiyat"
          selectTextOnFocus
          hint={quotedIn && `${quotedIn} cinsinden`}
          value={unitPrice}
          onChange={(typed) => change({ unitPrice: typed })}
          error={error('unitPrice') ?? (asksRate ? undefined : rateError)}
        />
      </FieldRow>
      {priceLevels && (
        <View role="radiogroup" aria-label="Fiyat seç" style={kit.wrapRow}>
          {priceLevels.map((price) => (
            <Chip
              key={price.level}
              label={`${price.label} ${money(price.unitPrice, price.priceCurrency)}`}
              selected={
                Number(price.unitPrice) === Number(unitPrice) && price.priceCurrency === priceCurrency
              }
              onPress={() => change(withPrice(line, price))}
            />
          ))}
        </View>
      )}
      {asksRate && (
        <DecimalField
          label={`Kur (1 ${quotedIn} = ? ${currency})`}
          required={!rateHint}
          hint={rateHint}
          value={priceRate}
          onChange={(typed) => change({ priceRate: typed })}
          error={rateError}
        />
      )}
      <FieldRow>
        <PickerField
          label="KDV"
          options={taxRates}
          placeholder={`%${line.taxRate}`}
          value={line.taxRate}
          onChange={(taxRate) => change({ taxRate })}
          error={error('taxRate')}
        />
        <DecimalField
          label="İskonto %"
          selectTextOnFocus
          value={line.discountRate}
          onChange={(discountRate) => change({ discountRate })}
          error={error('discountRate') ?? error('discountAmount')}
        />
      </FieldRow>
      {line.isLotTracked && (
        <TextField
          label="Lot kodu"
          maxLength={80}
          value={line.lotCode}
          onChange={(lotCode) => change({ lotCode })}
          error={error('lotCode')}
        />
      )}
      {line.isSerialTracked && (
        <TextField
          label="Seri numaraları (virgülle)"
          multiline
          value={line.serials}
          onChange={(serials) => change({ serials })}
          error={error('serialNumbers') ?? error('serialNumbers.0')}
        />
      )}
    </Panel>
  );
});
