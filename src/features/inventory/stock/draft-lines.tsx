import { LineList } from '@/business/lines/line-list';
import type { BoundLines } from '@/business/lines/lines';
import { ProductButton, ScanButton } from '@/business/product-buttons';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { Permission, usePermissions, useUnits } from '@/data';
import {
  AmountField,
  ButtonRow,
  DateField,
  DecimalField,
  FieldMessage,
  FieldRow,
  joinTexts,
  Muted,
  qty,
  SectionTitle,
  TextField,
} from '@/ui';
import { addPick, type DraftLine } from './draft-line';

type DraftLinesProps = {
  lines: BoundLines<DraftLine>;
  /** Whether the document says what the goods have cost and when they expire. */
  isReceipt?: boolean;
};

/** The goods of a stock document, chosen from the products or scanned. */
export function DraftLines({ lines, isReceipt = false }: DraftLinesProps) {
  const { can } = usePermissions();
  const units = useUnits().data;
  const nameOf = (id: string) => units?.find((unit) => unit.id === id)?.name;
  const add = (pick: ProductPick) => lines.updateLines(addPick(pick));
  const count = lines.lines.length;

  return (
    <>
      <SectionTitle>{count > 0 ? `Satırlar (${count})` : 'Satırlar'}</SectionTitle>
      <LineList
        {...lines}
        firstOpen={lines.lines[0]?.key}
        summary={({ productName, sku, lotCode, serialNumbers, quantity, unitId }) => ({
          title: productName,
          detail: joinTexts(sku, lotCode, serialNumbers),
          value: joinUnit(qty(quantity), nameOf(unitId)),
        })}
        copy={(line) => ({ ...line, serialNumbers: '' })}
      >
        {({ sku, available, unitId, baseUnitId }, { field, errorOf }) => (
          <>
            <Muted>
              {joinTexts(
                sku,
                available !== null &&
                  `Kullanılabilir: ${joinUnit(qty(available), unitId !== baseUnitId && nameOf(baseUnitId))}`,
              )}
            </Muted>
            <FieldRow>
              <DecimalField label="Miktar" hint={nameOf(unitId)} selectTextOnFocus {...field('quantity')} />
              {isReceipt && can(Permission.STOCK_VIEW_COST) && (
                <AmountField label="Birim maliyet" {...field('unitCost')} />
              )}
            </FieldRow>
            <TextField label="Lot" autoCapitalize="characters" maxLength={60} {...field('lotCode')} />
            {isReceipt && <DateField label="Son kullanma (YYYY-AA-GG)" {...field('expiryDate')} />}
            <TextField
              label="Seri numaraları (virgülle)"
              autoCapitalize="characters"
              {...field('serialNumbers')}
              error={errorOf('serialNumbers') ?? errorOf('serialNumbers.0')}
            />
            {isReceipt && <TextField label="Satır notu" maxLength={255} {...field('note')} />}
          </>
        )}
      </LineList>
      {count === 0 && <Muted>Henüz satır yok. Ürün seçin veya barkod tarayın.</Muted>}
      <FieldMessage error={lines.fieldErrors.find(({ field }) => field === lines.name)?.message} />
      <ButtonRow>
        <ProductButton label="Satır ekle" onPick={add} />
        <ScanButton label="Barkodla ekle" onPick={add} />
      </ButtonRow>
    </>
  );
}

const joinUnit = (quantity: string, unit: string | false | undefined) =>
  unit ? `${quantity} ${unit}` : quantity;
