/*
 * Asks for confirmation before a draft is posted, and can send payments in the same request. The
 * form holds the payment switch and the rows; the helpers for payments work out the open amount,
 * check the rows and turn them into the request. If the posting is held for approval, the entered
 * values go to the parent, which can pass them back as the starting values. The text at the top is
 * derived from the stock and account directions of the document's kind.
 */
import { takeOrHold } from '@/business/hold';
import { newLineKey } from '@/business/lines/lines';
import { isReceivable } from '@/business/settlement';
import { finance, type TradeDocument, useQuery } from '@/data';
import { postTradeDocumentRequestSchema, TRADE_DOCUMENT_KIND_META } from '@/domain';
import {
  FieldMessage,
  FormSheet,
  joinTexts,
  KeyValue,
  Muted,
  money,
  Notice,
  QueryView,
  TextButton,
  Toggle,
  useForm,
} from '@/ui';
import { PaymentRowPanel } from './payment-row-panel';
import {
  openAmount,
  openAmountText,
  type PaymentRow,
  paymentErrors,
  takenFrom,
  toPayments,
} from './payments';
import { rateText } from './rate-text';

type PostSheetProps = {
  document: TradeDocument;
  /** Whether money may be collected or paid together with the posting. */
  allowPayment: boolean;
  /** What was entered before the posting had to be approved. */
  entered?: PostValues;
  /**
   * Receives the form values and not the request, so that they fit back into the entered prop,
   * including rows that were filled in and then switched off.
   */
  onHeld: (entered: PostValues) => void;
  onClose: () => void;
};

export type PostValues = { paysNow: boolean; payments: PaymentRow[] };

/** Posts a draft, and books what is collected or paid on the spot. */
export function PostSheet({ document, allowPayment, entered, onHeld, onClose }: PostSheetProps) {
  const { id, kind, currency, exchangeRate, grandTotal } = document;
  const { label, isReturn, accountDirection } = TRADE_DOCUMENT_KIND_META[kind];
  // Loaded only where payment is allowed. Once the user chooses to pay now, saving stays disabled
  // until this data is there, since the rows are checked against these accounts.
  const cash = useQuery(finance.cash.summary(), { enabled: allowPayment });
  // Rows carry no currency of their own. Keeping to accounts in the document's currency is what
  // lets their amounts be added up and compared with the grand total.
  const accounts = (cash.data?.accounts ?? []).filter(
    (account) => account.isActive && account.currency === currency,
  );

  // The document's refund account comes first, then a cash till, then whichever account is left.
  // It is undefined when there are no accounts or they haven't loaded, which gives the row below
  // an empty account id.
  const till =
    accounts.find((account) => account.id === document.refundAccountId) ??
    accounts.find((account) => account.kind === 'CASH') ??
    accounts[0];
  // The suggested single payment covers the whole total. It is rebuilt on each render, so its key
  // is a constant; rows added later get generated keys.
  const inFull: PaymentRow = {
    key: 'r0',
    cashAccountId: till?.id ?? '',
    amount: grandTotal,
    channel: till?.kind === 'BANK' ? 'TRANSFER' : 'CASH',
  };
  const initialValues = entered ?? { paysNow: false, payments: [inFull] };
  const form = useForm({
    initialValues,
    schema: postTradeDocumentRequestSchema,
    // Rows stay in the form when the switch is off, so they have to be left out here; otherwise a
    // payment the user no longer sees would be booked.
    toRequest: ({ paysNow, payments }) => (paysNow ? { payments: toPayments(payments) } : {}),
    // Hidden rows are not checked either, so a half-filled one can't block a posting without
    // payment.
    validate: ({ paysNow, payments }) => (paysNow ? paymentErrors(grandTotal, payments, accounts) : {}),
    async submit({ payments }, values) {
      // The answer is returned in both cases, because the success text depends on it: the held
      // message if there is one, the plain confirmation otherwise.
      const answer = await takeOrHold(finance.trade.post(id, payments));
      if (answer.held) onHeld(values);
      return answer;
    },
    success: ({ held }) => held ?? 'Belge kesinleştirildi.',
    fallback: 'Belge kesinleştirilemedi.',
  });
  const { paysNow, payments } = form.values;
  // Positive while something is left to pay, negative when the rows exceed the total. With a total
  // of 1000.00 and one row of 600.00 it is 400.
  const open = openAmount(grandTotal, payments);

  // Finds the row by key and not by position, as removing a row shifts the positions of those
  // after it.
  const changeRow = (key: string, changes: Partial<PaymentRow>) =>
    form.setValues({ payments: payments.map((row) => (row.key === key ? { ...row, ...changes } : row)) });
  // The new row proposes what is still open: 400.00 in the example above. When the rows already
  // exceed the total by 200, the limit at 0 gives 0.00 instead of a negative payment. Without a
  // bank account the id stays empty for the user to choose.
  const addRow = () => {
    const row: PaymentRow = {
      key: newLineKey(),
      cashAccountId: accounts.find((account) => account.kind === 'BANK')?.id ?? '',
      amount: Math.max(open, 0).toFixed(2),
      channel: 'CREDIT_CARD',
    };
    form.setValues({ payments: [...payments, row] });
  };
  // The total converted at the document's rate, such as 100.00 at a rate of 35 giving 3500.00. It
  // is false for a document in TRY and also falsy without a rate, so there is then no converted
  // amount to join.
  const inLira = currency !== 'TRY' && exchangeRate && money(Number(grandTotal) * Number(exchangeRate));
  const rate = joinTexts(rateText(document), inLira);
  // Nobody may have noticed that a product has no price.
  const free = document.lines
    .filter(({ unitPrice }) => accountDirection && Number(unitPrice) === 0)
    .map((line) => line.description);
  const payment = isReceivable(kind) ? 'tahsilatı' : 'ödemeyi';
  return (
    <FormSheet
      title={`${label} kesinleştirilsin mi?`}
      saveTitle={`Kesinleştirme · ${label} ${document.documentNumber}`}
      form={form}
      onClose={onClose}
      saveLabel="Kesinleştir"
      canSave={!paysNow || cash.data !== undefined}
    >
      <Muted>{`${effectOf(document)} Sonradan yalnızca iptal edilebilir.`}</Muted>
      {rate && <KeyValue label="Kur" value={rate} />}
      {free.length > 0 && <Notice tone="warning">{`${free.join(', ')} bedelsiz: fiyatı 0,00.`}</Notice>}
      {allowPayment && (
        <Toggle
          label={`Kapalı ${isReturn ? 'iade' : 'fatura'} — ${payment} şimdi gir`}
          value={paysNow}
          onChange={(on) =>
            form.setValues({ paysNow: on, payments: payments.length > 0 ? payments : [inFull] })
          }
        />
      )}
      {paysNow && (
        <QueryView query={cash}>
          {() => (
            <>
              {accounts.length === 0 && (
                <Notice tone="error">{`${currency} cinsinden aktif kasa/banka hesabı yok.`}</Notice>
              )}
              {payments.map((row, index) => (
                <PaymentRowPanel
                  key={row.key}
                  row={row}
                  position={index + 1}
                  accounts={accounts}
                  taken={isReceivable(kind) ? 0 : takenFrom(row.cashAccountId, payments)}
                  errorOf={(name) => form.errorOf(row.key, name)}
                  onChange={(changes) => changeRow(row.key, changes)}
                  onRemove={() => form.setValues({ payments: payments.filter(({ key }) => key !== row.key) })}
                />
              ))}
              <TextButton label="Başka hesap / kart ekle" onPress={addRow} />
              <Muted>{openAmountText(open, currency)}</Muted>
              <FieldMessage error={form.errorOf('payments')} />
            </>
          )}
        </QueryView>
      )}
    </FormSheet>
  );
}

const GOODS = { IN: 'depoya eklenecek', OUT: 'depodan düşülecek' };
const ENTRY = { DEBIT: 'borç', CREDIT: 'alacak' };

/** What posting does to the stock and to the current account. */
function effectOf({ kind, grandTotal, currency, addedGoods }: TradeDocument): string {
  // A kind without an account direction moves goods alone, so its text ends before any account
  // entry is built.
  const { stockDirection, accountDirection } = TRADE_DOCUMENT_KIND_META[kind];
  const goods = stockDirection && GOODS[stockDirection];
  if (!accountDirection) return `Stoklu ürünler ${goods}; cari hesap etkilenmez (irsaliye).`;
  const entry = `cari hesaba ${money(grandTotal, currency)} ${ENTRY[accountDirection]} yazılacak.`;
  // A missing addedGoods means that this posting moves the stock itself. A list, even an empty
  // one, means that a delivery note already did.
  if (!addedGoods) return `Stoklu ürünler ${goods} ve ${entry}`;
  // An empty list adds nothing to the sentence, leaving just the account entry; otherwise the
  // products added since are named, as their stock still moves.
  const added = addedGoods.length > 0 ? `sonradan eklenen ${addedGoods.join(', ')} ${goods} ve ` : '';
  return `Stok irsaliyeyle işlendi; ${added}${entry}`;
}
