/*
 * Lets the user choose how much of each open line of a document goes into a new one of another
 * kind. The form starts with one entry per line that has something left, tied to it by the line's
 * id. Entries are checked against what remains, those without a quantity are dropped, and the rest
 * is sent to be converted. The parent learns of the new document through its callback.
 */
import { finance, type TradeDocument, type TradeDocumentLine } from '@/data';
import {
  convertTradeDocumentRequestSchema,
  type DecimalString,
  nonNegativeQuantitySchema,
  TRADE_DOCUMENT_KIND_META,
  type TradeDocumentKind,
} from '@/domain';
import { turkishLowerCase } from '@/lib';
import {
  DecimalField,
  FieldMessage,
  FormSheet,
  KeyValue,
  Muted,
  Notice,
  Panel,
  qty,
  SectionTitle,
  useForm,
} from '@/ui';

type TransferSheetProps = {
  document: TradeDocument;
  /** What is made of the document. */
  targetKind: TradeDocumentKind;
  onClose: () => void;
  /** Receives the new document. */
  onSaved: (created: { id: string }) => void;
};

/** Makes a document of another kind from the quantities that the user takes over. */
export function TransferSheet({ document, targetKind, onClose, onSaved }: TransferSheetProps) {
  const { label, isReturn } = TRADE_DOCUMENT_KIND_META[targetKind];
  // Few customers bring back all that is on a receipt.
  const takesAll = !(isReturn && document.belongsTo?.type === 'RETAIL_SALE');
  // Lines that are used up get no panel and no entry. If none are left, a notice takes their place
  // and saving is disabled.
  const openLines = document.lines.filter(({ remainingQuantity }) => Number(remainingQuantity) > 0);
  const form = useForm({
    initialValues: {
      lines: openLines.map(({ id, remainingQuantity }) => ({
        key: id,
        sourceLineId: id,
        quantity: takesAll ? remainingQuantity : '',
      })),
    },
    schema: convertTradeDocumentRequestSchema,
    // Drops the lines that the user left empty or at 0, so only what is really taken over is sent.
    toRequest: ({ lines }) => ({ targetKind, lines: lines.filter(isTaken) }),
    // Checks the full list, empty entries included, so the index in an error path is that of the
    // entry in the form.
    validate: ({ lines }) => errorsOf(lines, openLines),
    submit: ({ lines }) => finance.trade.convert(document.id, targetKind, lines),
    fallback: 'Aktarım yapılamadı.',
  });
  // The entries as they stand now. An edit maps over them and replaces only the one with the
  // matching source line, which keeps their order and number.
  const taken = form.values.lines;

  return (
    <FormSheet
      title={`${label} oluştur — ${document.documentNumber}`}
      form={form}
      onClose={onClose}
      onSaved={onSaved}
      saveLabel={`${label} oluştur`}
      canSave={openLines.length > 0}
    >
      <Muted>
        {`Aktarılacak miktarları girin. Kalan miktarlar sonraki ${turkishLowerCase(label)} için açık kalır.`}
      </Muted>
      {openLines.length === 0 && <Notice>Tüm satırlar aktarılmış.</Notice>}
      {openLines.map((line) => (
        <Panel key={line.id}>
          <SectionTitle action={line.productCode && <Muted>{line.productCode}</Muted>}>
            {line.description}
          </SectionTitle>
          <KeyValue label="Belgede / aktarılan / kalan" value={quantitiesOf(line)} />
          <DecimalField
            label="Aktarılacak"
            value={taken.find(({ sourceLineId }) => sourceLineId === line.id)?.quantity ?? ''}
            onChange={(quantity) =>
              form.setValues({
                lines: taken.map((other) =>
                  other.sourceLineId === line.id ? { ...other, quantity } : other,
                ),
              })
            }
            error={form.errorOf(line.id, 'quantity')}
          />
        </Panel>
      ))}
      <FieldMessage error={form.errorOf('lines')} />
    </FormSheet>
  );
}

type TakenLine = { key: string; sourceLineId: string; quantity: DecimalString };

/**
 * An empty quantity counts as 0 and text that is no number as NaN; neither is above 0, so neither
 * is taken.
 */
const isTaken = ({ quantity }: TakenLine) => Number(quantity) > 0;

/** More than what remains by no more than this comes from rounding. */
const TOLERANCE = 1e-9;

/**
 * Gives the errors by path: one for each entry that is malformed or too high, or a single one for
 * the whole list when nothing is taken.
 */
function errorsOf(taken: readonly TakenLine[], openLines: readonly TradeDocumentLine[]) {
  const errors: Record<string, string> = {};
  for (const [index, { sourceLineId, quantity }] of taken.entries()) {
    const line = openLines.find(({ id }) => id === sourceLineId);
    const field = `lines.${index}.quantity`;
    // An empty field is allowed and means that the line stays behind. The format comes first,
    // since malformed text turns into NaN and would pass the comparison below. With 5 remaining,
    // 5.0000000001 still passes and 5.01 doesn't.
    if (quantity && !nonNegativeQuantitySchema.safeParse(quantity).success)
      errors[field] = 'Geçerli bir tutar girin.';
    else if (line && Number(quantity) > Number(line.remainingQuantity) + TOLERANCE)
      errors[field] = `"${line.description}" için en fazla ${qty(line.remainingQuantity)} aktarılabilir.`;
  }
  // The message for the whole list is kept for a form without any quantity. If a field already has
  // an error, that one is enough.
  if (taken.some(isTaken) || Object.keys(errors).length > 0) return errors;
  return { lines: 'En az bir satırda miktar girin.' };
}

/**
 * Reads like '10 / 4 / 6 KG'. The trim removes the space that is left at the end when the line has
 * no unit.
 */
const quantitiesOf = ({ quantity, processedQuantity, remainingQuantity, unitCode }: TradeDocumentLine) =>
  `${qty(quantity)} / ${qty(processedQuantity)} / ${qty(remainingQuantity)} ${unitCode ?? ''}`.trim();
