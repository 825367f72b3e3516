/*
 * Shows the lines of a stock document for editing, while the lines themselves live with the caller
 * and reach the list through the bound `lines` object. A product that is picked and one that is
 * scanned take the same way in: addPick either raises the quantity of a matching line or makes a
 * new one. Each open line shows its stock, its quantity and, for receipts, its cost, then hands
 * the rarer fields to LineDetails, which edits through the same line editor.
 */
import { type LineEditor, LineList } from '@/business/lines/line-list';
import { type BoundLines, serialNumbersIn } from '@/business/lines/lines';
import { ProductButton, ScanButton } from '@/business/product-buttons';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { Permission, usePermissions, useUnits } from '@/data';
import {
  AmountField,
  ButtonRow,
  DateField,
  DecimalField,
  date,
  FieldMessage,
  FieldRow,
  FoldedFields,
  joinTexts,
  Muted,
  qty,
  SectionTitle,
  TextField,
} from '@/ui';
import { addPick, type DraftLine } from './draft-line';
import { InStock } from './in-stock';

type DraftLinesProps = {
  lines: BoundLines<DraftLine>;
  /** Whether the document says what the goods have cost and when they expire. */
  isReceipt?: boolean;
  /** The warehouse that the goods are in. */
  warehouseId?: string;
};

/** The goods of a stock document, chosen from the products or scanned. */
export function DraftLines({ lines, isReceipt = false, warehouseId }: DraftLinesProps) {
  // Even on a receipt the cost field stays out of sight without this permission; the line then
  // keeps the empty cost that lineFromPick gave it.
  const mayViewCost = usePermissions().can(Permission.STOCK_VIEW_COST);
  const units = useUnits().data;
  // Until the units have loaded, or when the id isn't among them, there is no name to give and qty
  // gets the number alone.
  const inUnit = (quantity: string, unitId: string) =>
    qty(quantity, units?.find(({ id }) => id === unitId)?.name);
  // addPick returns a function from the old lines to the new ones, so no list from this render is
  // captured here.
  const add = (pick: ProductPick) => lines.updateLines(addPick(pick));
  const count = lines.lines.length;

  // A copied line drops its serial numbers because each stands for a single piece. The message
  // below the list is for the list as a whole, such as having no lines; problems of one line carry
  // its index, as in `lines.0.quantity`, and belong to its fields.
  return (
    <>
      <SectionTitle>{count > 0 ? `Satırlar (${count})` : 'Satırlar'}</SectionTitle>
      <LineList
        {...lines}
        firstOpen={lines.lines[0]?.key}
        summary={({ productName, sku, lotCode, serialNumbers, quantity, unitId }) => ({
          title: productName,
          detail: joinTexts(sku, lotCode, serialNumbersIn(serialNumbers).join(', ')),
          value: inUnit(quantity, unitId),
        })}
        copy={(line) => ({ ...line, serialNumbers: '' })}
      >
        {(line, editor) => (
          <>
            <InStock line={line} total={line.available} unitId={line.baseUnitId} warehouseId={warehouseId} />
            <FieldRow>
              <DecimalField
                label="Miktar"
                hint={units?.find(({ id }) => id === line.unitId)?.name}
                selectTextOnFocus
                {...editor.field('quantity')}
              />
              {isReceipt && mayViewCost && (
                <AmountField label="Birim maliyet" {...editor.field('unitCost')} />
              )}
            </FieldRow>
            <LineDetails line={line} editor={editor} isReceipt={isReceipt} />
          </>
        )}
      </LineList>
      {count === 0 && <Muted>Henüz satır yok. Ürün seçin veya barkod tarayın.</Muted>}
      <FieldMessage error={lines.fieldErrors.find(({ field }) => field === lines.name)?.message} />
      <ButtonRow>
        <ProductButton label="Satır ekle" many warehouseId={warehouseId} onPick={add} />
        <ScanButton label="Barkodla ekle" onPick={add} />
      </ButtonRow>
    </>
  );
}

type LineDetailsProps = { line: DraftLine; editor: LineEditor<DraftLine>; isReceipt: boolean };

/** What most goods go without; it is in sight for those that are tracked. */
function LineDetails({ line, editor: { field, errorOf }, isReceipt }: LineDetailsProps) {
  // The form holds one text, but movedGoods sends a list, so an error can sit on the field or on
  // its first entry. The field's own error wins.
  const serialError = errorOf('serialNumbers') ?? errorOf('serialNumbers.0');
  const fields = (
    <>
      <TextField label="Lot" autoCapitalize="characters" maxLength={60} {...field('lotCode')} />
      {isReceipt && <DateField label="Son kullanma (YYYY-AA-GG)" {...field('expiryDate')} />}
      <TextField
        label="Seri numaraları (virgülle)"
        autoCapitalize="characters"
        multiline
        short
        {...field('serialNumbers')}
        error={serialError}
      />
      {isReceipt && <TextField label="Satır notu" maxLength={255} {...field('note')} />}
    </>
  );
  // Tracked goods need a lot, date or serial number, so their fields are in the open from the
  // start.
  if (line.isTracked) return fields;
  // While folded, the filled-in values are summed up in `holds`, and the errors are passed along
  // because the fields they belong to may be out of sight. An empty expiry date is kept away from
  // date().
  return (
    <FoldedFields
      title={isReceipt ? 'Lot, seri no ve not' : 'Lot ve seri no'}
      holds={joinTexts(line.lotCode, line.expiryDate && date(line.expiryDate), line.serialNumbers, line.note)}
      errors={[errorOf('lotCode'), errorOf('expiryDate'), serialError, errorOf('note')]}
    >
      {fields}
    </FoldedFields>
  );
}
