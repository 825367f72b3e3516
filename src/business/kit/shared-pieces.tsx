/*
 * Shows the pieces that several areas use on one screen, with sample data: a list of lines, a
 * button that picks a product, a decision, contact actions and a file field. The lines are the
 * part that can really be edited; the list and the product button both change them through
 * `setLines`. The decision and the file handlers do nothing, so using them leaves no trace in this
 * component's state.
 */
import { useState } from 'react';
import { View } from '@/design-system';
import {
  ActionRow,
  AmountField,
  DecimalField,
  FieldRow,
  kitStyles,
  money,
  Panel,
  qty,
  Screen,
  SectionTitle,
  TextField,
  useLocalAction,
} from '@/ui';
import { contactActions } from '../contact';
import { Decision } from '../decision';
import { FileField } from '../files/file-field';
import { LineList } from '../lines/line-list';
import { addLine, newLineKey } from '../lines/lines';
import { ProductButton } from '../product-buttons';

/**
 * Quantity and price stay text, as the fields edit them; the summary makes numbers of them just to
 * multiply, so 4 × 1250 shows 5000.
 */
type Line = { key: string; name: string; quantity: string; price: string };

const LINES: readonly Line[] = [
  { key: 'a', name: 'Meşe Sandalye', quantity: '4', price: '1250' },
  { key: 'b', name: 'Yuvarlak Masa 110 cm', quantity: '1', price: '8400' },
];

/** What the areas share beyond the kit. */
export function SharedPieces() {
  // The setter fits `updateLines` as it is, because `LineList` and `addLine` both hand it a
  // function from the present lines to the next. A picked product gets a key that no line has yet,
  // by which `LineList` sees that it is new and opens it. `copy` may return the line itself, since
  // `LineList` gives the copy its own key.
  const [lines, setLines] = useState(LINES);
  const upload = useLocalAction();
  return (
    <Screen>
      <SectionTitle>Satırlar</SectionTitle>
      <LineList
        name="lines"
        lines={lines}
        updateLines={setLines}
        fieldErrors={[]}
        summary={({ name, quantity, price }, position) => ({
          title: `${position}. ${name}`,
          detail: `${qty(quantity)} × ${money(price)}`,
          value: money(Number(quantity) * Number(price)),
        })}
        copy={(line) => line}
      >
        {(_, { field }) => (
          <>
            <TextField label="Açıklama" {...field('name')} />
            <FieldRow>
              <DecimalField label="Miktar" {...field('quantity')} />
              <AmountField label="Birim fiyat" {...field('price')} />
            </FieldRow>
          </>
        )}
      </LineList>
      <ProductButton
        label="Ürün ekle"
        onPick={({ product: { name, defaultSalePrice } }) =>
          setLines(addLine({ key: newLineKey(), name, quantity: '1', price: defaultSalePrice ?? '' }))
        }
      />
      <SectionTitle>Karar</SectionTitle>
      <Panel>
        <Decision decide={async () => {}} success={{ approve: 'Talep onaylandı.' }} />
      </Panel>
      <SectionTitle>İletişim ve dosya</SectionTitle>
      <View style={kitStyles.panel}>
        <ActionRow actions={contactActions({ phone: '0532 000 00 00', email: 'ad@firma.com' })} />
        <FileField
          label="Fiş / fatura fotoğrafı"
          value={{ id: '1', originalName: 'fis.jpg' }}
          onChange={() => {}}
          sources={[{ label: 'Fotoğraf çek', pick: async () => null }]}
          upload={upload}
        />
      </View>
    </Screen>
  );
}
