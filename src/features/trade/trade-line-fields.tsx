/*
 * Draws the inputs of the trade line that is open for editing. The draft lives outside: values and
 * errors come from the line's editor, and edits go back through it as partial changes. Two pieces
 * of state stay here, the price that was last typed and the price as it stood before the last
 * currency switch. Together they decide whether a switch converts the number or keeps it, and what
 * the button under the price offers.
 */
import { useState } from 'react';
import type { LineEditor } from '@/business/lines/line-list';
import { useAvailable } from '@/business/use-available';
import { View } from '@/design-system';
import type { DecimalString } from '@/domain';
import { toTypedNumber } from '@/lib';
import {
  AmountField,
  Chip,
  DecimalField,
  FieldRow,
  kitStyles,
  money,
  PickerField,
  type PickerOption,
  percent,
  qty,
  RateField,
  TextButton,
  TextField,
} from '@/ui';
import { inDocumentCurrency, withPrice } from './line-sources';
import type { QuotedPrice, TradeLineDraft } from './trade-lines';

type TradeLineFieldsProps = {
  line: TradeLineDraft;
  editor: LineEditor<TradeLineDraft>;
  /** The document's. */
  currency: string;
  /** What holds for the price's currency while the line names no rate of its own. */
  knownRate?: string;
  /** What there is to say of the price. */
  priceNote?: string;
  taxRates: readonly PickerOption[];
  /** Where the goods are taken from. */
  warehouseId?: string;
};

export function TradeLineFields({
  line,
  editor,
  currency,
  knownRate,
  priceNote,
  taxRates,
  warehouseId,
}: TradeLineFieldsProps) {
  const { unitPrice, priceCurrency, priceRate, priceLevels } = line;
  const { field, change, errorOf } = editor;
  const { productId, productVariantId, quantity } = line;
  // A hook can't be skipped for a free line, so a missing product id is passed on as an empty one.
  const available = useAvailable({ productId: productId ?? '', productVariantId }, warehouseId);
  // Compared as numbers because the quantity is a string: as text, '10' would sort before '9'.
  // Without an available figure the line doesn't count as short.
  const isShort = available && Number(quantity) > Number(available);
  // Set only for a price in another currency than the document's. In a TRY document a USD price
  // gives 'USD', while a TRY price, or one that names no currency, gives undefined.
  const quotedIn = priceCurrency && priceCurrency !== currency ? priceCurrency : undefined;
  // What the lira is worth follows from the document's own rate.
  const asksRate = quotedIn && (quotedIn !== 'TRY' || priceRate !== '');
  // Present only while the line has no rate of its own and a known one can take its place. It also
  // makes the rate field optional.
  const rateHint =
    !priceRate && knownRate ? `Boş bırakılırsa ${toTypedNumber(knownRate)} kullanılır.` : undefined;
  // An empty rate is no mistake while a known one fills in for it. Where the rate field isn't
  // drawn, the price field shows this error instead, so it doesn't get lost.
  const rateError = rateHint ? undefined : errorOf('priceRate');

  // A number that was typed since the line was opened is meant in the currency that is chosen for it next.
  const [typed, setTyped] = useState<DecimalString>();
  /** The price in the currency that the user has left. */
  const [former, setFormer] = useState<QuotedPrice>();
  // The price that the button offers: for a foreign price its counterpart in the document's
  // currency, otherwise the foreign one that was left, if there was one.
  const other = quotedIn ? inDocumentCurrency(line, currency, knownRate) : former;
  const changeCurrency = (price: QuotedPrice) => {
    // Has to take the line's present price, not the new one, so that the button can lead back to
    // it.
    setFormer({ unitPrice, priceCurrency, priceRate });
    // If the user typed 100 and then switches, the line keeps 100 and only the currency and rate
    // change. If the 100 came from elsewhere, the offered price is taken whole, with its own
    // number.
    change(typed === unitPrice ? { ...price, unitPrice } : price);
  };

  return (
    <>
      <TextField
        label="Açıklama"
        required
        maxLength={500}
        autoFocus={line.description === ''}
        {...field('description')}
      />
      <FieldRow>
        <DecimalField
          label="Miktar"
          hint={line.quantityHint ?? (isShort ? `Seçilen depoda ${qty(available)} var.` : undefined)}
          selectTextOnFocus
          {...field('quantity')}
        />
        <AmountField
          label={quotedIn || currency !== 'TRY' ? `Birim fiyat (${quotedIn ?? currency})` : 'Birim fiyat'}
          selectTextOnFocus
          hint={priceNote}
          {...field('unitPrice')}
          onChange={(price) => {
            // This handler follows the spread and so replaces any that the spread brings: the
            // typed number must be remembered as well as stored.
            setTyped(price);
            change({ unitPrice: price });
          }}
          error={errorOf('unitPrice') ?? (asksRate ? undefined : rateError)}
        />
      </FieldRow>
      {other && (
        <TextButton
          label={`Fiyatı ${other.priceCurrency} olarak gir`}
          onPress={() => changeCurrency(other)}
        />
      )}
      {priceLevels && (
        <View role="radiogroup" aria-label="Fiyat seç" style={kitStyles.wrapRow}>
          {priceLevels.map((price) => (
            <Chip
              key={price.level}
              label={`${price.label} ${money(price.unitPrice, price.priceCurrency)}`}
              selected={
                Number(price.unitPrice) === Number(unitPrice) && price.priceCurrency === priceCurrency
              }
              onPress={() => {
                // Picking a listed price ends what was typed. If 100 had been typed and the listed
                // price were also 100, a later switch would otherwise keep the number instead of
                // converting it.
                setTyped(undefined);
                // The price that was left belonged to the earlier choice, so the button must not
                // offer it any more.
                setFormer(undefined);
                change(withPrice(line, price));
              }}
            />
          ))}
        </View>
      )}
      {asksRate && (
        <RateField
          label={`Kur (1 ${quotedIn} = ? ${currency})`}
          required={!rateHint}
          hint={rateHint}
          {...field('priceRate')}
          error={rateError}
        />
      )}
      <FieldRow>
        <PickerField
          label="KDV"
          options={taxRates}
          placeholder={percent(line.taxRate)}
          {...field('taxRate')}
        />
        <RateField
          label="İskonto %"
          selectTextOnFocus
          hint={
            Number(line.discountAmount) > 0 ? `Ayrıca ${money(line.discountAmount, currency)}` : undefined
          }
          {...field('discountRate')}
          error={errorOf('discountRate') ?? errorOf('discountAmount')}
        />
      </FieldRow>
      {line.isLotTracked && <TextField label="Lot kodu" maxLength={80} {...field('lotCode')} />}
      {line.isSerialTracked && (
        <TextField
          label="Seri numaraları (virgülle)"
          multiline
          value={line.serials}
          onChange={(serials) => change({ serials })}
          error={errorOf('serialNumbers') ?? errorOf('serialNumbers.0')}
        />
      )}
    </>
  );
}
