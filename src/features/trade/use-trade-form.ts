/*
 * Holds what is entered in a trade document and turns it into the request that is saved. Stored
 * drafts and copied documents become form values first; each edit then changes those values, and
 * one conversion feeds the save, the success message and the request shown to the caller. The
 * chosen account drives the rest: its currency decides whether an exchange rate is needed, its
 * choice may fill the due date, and its id is what line prices are asked for. Changes that follow
 * an awaited answer work on the latest values, not on those of the render that started them.
 */
import type { CurrentAccountRef } from '@/business/current-account-field';
import { addLine, bindLines, lineErrors, newLineKey, storedLines } from '@/business/lines/lines';
import { useProductTax } from '@/business/product-tax';
import type { ProductPick } from '@/business/use-barcode-lookup';
import { finance, type SendOrQueueResult, sendOrQueue, type TradeDocument, useWorkPrefs } from '@/data';
import {
  type CreateTradeDocumentRequest,
  calcTradeTotals,
  createTradeDocumentRequestSchema,
  type DecimalString,
  supportsWithholding,
  TRADE_DOCUMENT_KIND_META,
  type TradeDocumentKind,
  type WithholdingRate,
} from '@/domain';
import { addDays } from '@/lib';
import { BAD_DATE, isIsoDate, useEditForm, useToday } from '@/ui';
import { lineFromProduct } from './line-sources';
import type { LineTemplate } from './templates-api';
import { totalText } from './totals-panel';
import {
  knownRates,
  lineFromDocument,
  lineFromTemplate,
  type TradeLineDraft,
  toLineRequest,
} from './trade-lines';
import { useDayRate } from './use-day-rate';
import { useDocumentWarehouses } from './use-document-warehouses';
import { useLinePrices } from './use-line-prices';

type Values = {
  currentAccountId: CurrentAccountRef | null;
  /** Empty for the usual one. */
  warehouseId: string;
  /** Lira for one unit of the account's currency. */
  exchangeRate: DecimalString;
  documentDate: string;
  /**
   * Empty is allowed. Choosing an account can fill it, but a date that is already there stays.
   */
  dueDate: string;
  externalNumber: string;
  /**
   * Sent only for kinds that support withholding; for others the request leaves it out.
   */
  withholdingRate: WithholdingRate | null;
  notes: string;
  lines: readonly TradeLineDraft[];
};

export type TradeFormOptions = {
  kind: TradeDocumentKind;
  /** The draft that is edited; without one the document is new. */
  draft?: TradeDocument;
  /** What a new document is a copy of. */
  source?: TradeDocument;
};

/** The form of a trade document. A new one waits on the device while there is no connection. */
export function useTradeForm({ kind, draft, source }: TradeFormOptions) {
  const { label, side, category, isReturn } = TRADE_DOCUMENT_KIND_META[kind];
  const warehouses = useDocumentWarehouses(kind);
  // An empty choice falls back to the usual warehouse. Where the kind moves no goods there is no
  // usual one either, and the request then carries null.
  const warehouseOf = ({ warehouseId }: Values) => warehouseId || warehouses?.usualId;
  const { defaults } = useWorkPrefs();
  // Stays undefined for stored drafts, returns and kinds other than invoices, which keeps
  // `accountChanges` from filling a due date for them.
  const paymentDays = !draft && category === 'INVOICE' && !isReturn ? defaults.paymentDays : undefined;

  // Lira documents go without an exchange rate, whatever the form still holds. The sales
  // representative and the project have no field here, so they are carried over from the draft;
  // without that, an update would send neither.
  const toRequest = (values: Values): CreateTradeDocumentRequest => {
    const currency = currencyOf(values);
    const rates = knownRates(values.lines, values.exchangeRate);
    return {
      kind,
      currentAccountId: values.currentAccountId?.id ?? '',
      warehouseId: warehouseOf(values) || null,
      documentDate: values.documentDate,
      dueDate: values.dueDate,
      externalNumber: values.externalNumber,
      exchangeRate: currency === 'TRY' ? undefined : values.exchangeRate,
      notes: values.notes,
      withholdingRate: supportsWithholding(kind) ? values.withholdingRate : undefined,
      salesRepId: draft?.salesRepId,
      projectId: draft?.projectId,
      lines: values.lines.map((line) => toLineRequest(line, currency, rates)),
    };
  };

  const form = useEditForm({
    record: draft ?? null,
    query: draft ? finance.trade.detail(draft.id) : null,
    initialValues: newValues(useToday(), source, paymentDays),
    toValues: storedValues,
    choices: { warehouseId: warehouses?.options },
    schema: createTradeDocumentRequestSchema,
    toRequest,
    validate: errorsIn,
    // The kind is taken out of the request before an update. The result has the shape that a
    // queued creation gives, so that `success` can treat both alike.
    async update({ kind: _, ...request }, { id }): Promise<SendOrQueueResult<{ id: string }>> {
      await finance.trade.update(id, request);
      return { queued: false, data: { id } };
    },
    // The label needs the account's name, which the request lacks, so it is built from the form
    // values passed beside it.
    create: (request, { currentAccountId: account, lines }) =>
      sendOrQueue<{ id: string }>({
        label: `${label} taslağı · ${account?.name} · ${lines.length} kalem`,
        path: 'trade-documents',
        body: request,
        schema: createTradeDocumentRequestSchema,
        changes: ['finance:', 'inv:'],
      }),
    canWait: true,
    // A queued document gets no message from here. Otherwise the total is calculated from the
    // request lines, the same ones that were sent, and shown in the account's currency.
    success({ queued }, values) {
      if (queued) return undefined;
      const { lines, withholdingRate } = toRequest(values);
      const { grandTotal } = calcTradeTotals(lines, withholdingRate);
      return `${label} taslağı kaydedildi · ${totalText(grandTotal, currencyOf(values))}`;
    },
    fallback: 'Belge kaydedilemedi.',
  });

  const { values, setValues } = form;
  useDayRate(form, currencyOf(values));
  const lines = bindLines(form, 'lines');
  const taxOf = useProductTax();
  const prices = useLinePrices(form, side);
  return {
    // A copy is lost like something typed.
    form: { ...form, dirty: form.dirty || source !== undefined },
    warehouse: warehouses && {
      label: warehouses.label,
      ...form.choice('warehouseId'),
      value: warehouseOf(values),
      error: warehouses.error,
      source: warehouses.source,
    },
    currency: currencyOf(values),
    rates: knownRates(values.lines, values.exchangeRate),
    /** What a save would send. */
    request: toRequest(values),
    // The new id is passed on explicitly because `values` still holds the previous account in this
    // render. The form is changed first: an answer is dropped unless its account is the one chosen
    // when it arrives.
    chooseAccount(account: CurrentAccountRef) {
      setValues((last) => accountChanges(last, account, paymentDays));
      void prices.ask(values.lines, account.id);
    },
    lines,
    prices,
    // The line must be in the form before its price is asked, since the answer is applied to the
    // line with the same key. The tax is awaited before that, so the line appears with it.
    async addProduct(pick: ProductPick) {
      const line = lineFromProduct(pick, side, await taxOf(pick.product, side));
      lines.updateLines(addLine(line));
      await prices.ask([line], values.currentAccountId?.id);
    },
    /** Replaces the lines by those of a template, whose account is chosen where none is yet. What is entered meanwhile stays. */
    async fillFrom({ currentAccountId: accountId, notes, lines }: LineTemplate) {
      // An account that can't be read gives null: the lines are still filled in, but no account is
      // chosen and their price currency stays unknown.
      const account = accountId ? await readAccount(accountId) : null;
      // Its prices are in the currency of its account, or in lira.
      const priceCurrency = accountId ? account?.currency : 'TRY';
      // Each line gets a new key, so using a template twice doesn't produce two lines with one
      // key. In the change below, `lines` has to stay last, because `accountChanges` may return
      // lines too. Lines are compared by identity with those present at the start: if A and B were
      // there and C was added during the wait, A and B go and C stays after the template's lines.
      const filled = lines.map((line) => lineFromTemplate(newLineKey(), line, priceCurrency));
      setValues((last) => ({
        ...(account && !last.currentAccountId && accountChanges(last, account, paymentDays)),
        ...(notes && last.notes === values.notes && { notes }),
        lines: [...filled, ...last.lines.filter((line) => !values.lines.includes(line))],
      }));
    },
  };
}

/**
 * A failed request counts as no account instead of rejecting, so the caller can go on.
 */
async function readAccount(accountId: string): Promise<CurrentAccountRef | null> {
  const account = await finance
    .account(accountId)
    .fetch()
    .catch(() => null);
  return account && { id: account.id, name: account.name, currency: account.currency };
}

/**
 * An empty currency counts as lira too, as does a missing account.
 */
const currencyOf = ({ currentAccountId: account }: Pick<Values, 'currentAccountId'>) =>
  account?.currency || 'TRY';

const accountOf = ({ currentAccountId: id, currentAccountName: name, currency }: TradeDocument) => ({
  id,
  name,
  currency,
});

/**
 * Missing values become empty texts, and `warehouseId` left empty shows the usual warehouse. A
 * rate stored with a lira document is not taken over.
 */
const storedValues = (draft: TradeDocument): Values => ({
  currentAccountId: accountOf(draft),
  warehouseId: draft.warehouseId ?? '',
  exchangeRate: (draft.currency !== 'TRY' && draft.exchangeRate) || '',
  documentDate: draft.documentDate,
  dueDate: draft.dueDate ?? '',
  externalNumber: draft.externalNumber ?? '',
  withholdingRate: draft.withholdingRate ?? null,
  notes: draft.notes ?? '',
  lines: storedLines(
    draft.lines.map((line) => lineFromDocument(line, draft)),
    ({ productId, productVariantId, description }) => productVariantId ?? productId ?? description,
  ),
});

/**
 * A copy takes the warehouse, notes, lines and account of its source. The external number,
 * exchange rate and withholding rate start empty, and the document date is the one passed in.
 */
function newValues(documentDate: string, source?: TradeDocument, paymentDays?: number): Values {
  const values: Values = {
    currentAccountId: null,
    warehouseId: source?.warehouseId ?? '',
    exchangeRate: '',
    documentDate,
    dueDate: '',
    externalNumber: '',
    withholdingRate: null,
    notes: source?.notes ?? '',
    lines: source?.lines.map((line) => lineFromTemplate(line.id, line, source.currency)) ?? [],
  };
  // The starting values have no account and so count as lira. A source in another currency
  // therefore loses the rates of its lines here, while one in lira keeps them.
  return source ? { ...values, ...accountChanges(values, accountOf(source), paymentDays) } : values;
}

/** What follows from the choice of an account. Rates that were typed for another currency go with it. */
function accountChanges(values: Values, account: CurrentAccountRef, paymentDays?: number): Partial<Values> {
  const { documentDate, dueDate, lines } = values;
  // Compared with undefined because 0 payment days is a valid setting: the due date is then the
  // document date itself. With 30 it falls 30 days later.
  const isDue = paymentDays !== undefined && !dueDate && isIsoDate(documentDate);
  return {
    currentAccountId: account,
    ...(isDue && { dueDate: addDays(documentDate, paymentDays) }),
    ...(account.currency !== currencyOf(values) && {
      exchangeRate: '',
      lines: lines.map((line) => (line.priceRate ? { ...line, priceRate: '' } : line)),
    }),
  };
}

/**
 * A field without an error gives false. The numbers are tested as "not above zero" rather than
 * "zero or less", so that text that isn't a number fails as well: `Number('abc')` is NaN, and NaN
 * is not above zero.
 */
function errorsIn(values: Values): Record<string, string | false> {
  const { currentAccountId, exchangeRate, documentDate, dueDate, lines } = values;
  const currency = currencyOf(values);
  return {
    currentAccountId: !currentAccountId && 'Cari hesap seçilmelidir.',
    exchangeRate:
      currency !== 'TRY' && !(Number(exchangeRate) > 0) && `Cari ${currency} cinsinden; kur girilmelidir.`,
    documentDate: !isIsoDate(documentDate) && BAD_DATE,
    dueDate: dueDate !== '' && !isIsoDate(dueDate) && BAD_DATE,
    lines: lines.length === 0 && 'En az bir satır ekleyin.',
    ...lineErrors(
      lines,
      'description',
      ({ description }) => !description.trim() && 'Her satırın açıklaması olmalıdır.',
    ),
    ...lineErrors(
      lines,
      'quantity',
      ({ quantity }) => !(Number(quantity) > 0) && 'Miktarlar sıfırdan büyük olmalıdır.',
    ),
  };
}
