/*
 * Creates a trade document or edits a draft through one shared form. The route decides which: an
 * id loads that document for editing, otherwise an empty form opens for the kind, filled from
 * another document when copyFrom is given. useTradeForm owns the values, lines, prices and the
 * request built from them, while TradeDocumentForm arranges the fields and shows totals worked out
 * from that request.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { CurrentAccountField } from '@/business/current-account-field';
import { addLine } from '@/business/lines/lines';
import { finance, type TradeDocument, useCompanyModules, useQuery } from '@/data';
import {
  calcTradeTotals,
  supportsWithholding,
  TRADE_DOCUMENT_KIND_META,
  TRADE_DOCUMENT_KINDS,
  type TradeDocumentKind,
  WITHHOLDING_RATES,
} from '@/domain';
import { AddLineButtons } from '@/features/trade/add-line-buttons';
import { RecentProducts } from '@/features/trade/recent-products';
import { SaveTemplatePanel } from '@/features/trade/save-template-panel';
import { TemplateField } from '@/features/trade/template-field';
import { TotalsPanel, totalText } from '@/features/trade/totals-panel';
import { TradeLineList } from '@/features/trade/trade-line-list';
import { type TradeFormOptions, useTradeForm } from '@/features/trade/use-trade-form';
import { turkishLowerCase } from '@/lib';
import {
  DateField,
  FieldMessage,
  FieldRow,
  FoldedFields,
  FormScreen,
  joinTexts,
  Notice,
  PickerField,
  QueryScreen,
  RateField,
  RefreshError,
  Screen,
  SectionTitle,
  TextField,
} from '@/ui';

type Params = { kind?: string; id?: string; copyFrom?: string };

export default function NewTradeDocumentScreen() {
  const { kind: requested, id, copyFrom } = useLocalSearchParams<Params>();
  // An id wins over kind and copyFrom. The key gives another document a form with state of its
  // own, so nothing typed for the former one carries over.
  if (id) return <EditTradeDocument key={id} id={id} />;
  // An unknown or missing kind opens a sales invoice.
  const kind = TRADE_DOCUMENT_KINDS.find((known) => known === requested) ?? 'SALES_INVOICE';
  return <NewTradeDocument key={`${kind} ${copyFrom}`} kind={kind} copyFrom={copyFrom} />;
}

/**
 * The form takes its kind from the document read, not from the route. Any status but DRAFT gets a
 * warning in place of the form. Both branches bring their own screen, hence ownScreen={false}.
 */
function EditTradeDocument({ id }: { id: string }) {
  const document = useQuery(finance.trade.detail(id), { fresh: true });
  return (
    <QueryScreen query={document} ownScreen={false}>
      {(draft) =>
        draft.status === 'DRAFT' ? (
          <TradeDocumentForm kind={draft.kind} draft={draft} />
        ) : (
          <Screen>
            <Notice tone="warning">Yalnızca taslak belgeler düzenlenebilir.</Notice>
          </Screen>
        )
      }
    </QueryScreen>
  );
}

/** What a copy doesn't take over. */
function leftOutOf({ withholdingRate, lines }: TradeDocument): string {
  // Conditions that don't hold leave a falsy entry, which the filter drops. A discountAmount of
  // "0.00" counts as none, and so does an empty list of serial numbers. One line with "12.50" and
  // nothing else gives " Kopyalanmayanlar: tutar iskontoları."
  const leftOut = [
    withholdingRate && `tevkifat (${withholdingRate})`,
    lines.some(({ discountAmount }) => Number(discountAmount) > 0) && 'tutar iskontoları',
    lines.some(({ lotCode, serialNumbers }) => lotCode || serialNumbers?.length) && 'lot ve seri numaraları',
  ].filter(Boolean);
  // The leading space matters, as the text is appended straight to the sentence that says what was
  // copied.
  return leftOut.length > 0 ? ` Kopyalanmayanlar: ${leftOut.join(', ')}.` : '';
}

/** A copy fills the form once it has been read, be it from the device. */
function NewTradeDocument({ kind, copyFrom }: { kind: TradeDocumentKind; copyFrom?: string }) {
  // The hook has to run on every render, so without copyFrom it is given null instead of being
  // skipped. The form is there at once, and source reaches it later as a changed prop.
  const { data: source, error } = useQuery(copyFrom ? finance.trade.detail(copyFrom) : null);
  // Stays undefined until there is a source. It goes before the error text, so a document that
  // could be shown despite an error is still reported as copied.
  const copied = source && `${source.documentNumber} kopyalandı; tarih bugüne ayarlandı.${leftOutOf(source)}`;
  return (
    <TradeDocumentForm
      kind={kind}
      source={source}
      notice={copied ?? (error && 'Kopyalanacak belge yüklenemedi.')}
    />
  );
}

const withholdingOptions = WITHHOLDING_RATES.map((rate) => ({ value: rate, label: rate }));

/**
 * Takes notice out and passes the rest on whole, so useTradeForm sees kind, draft and source as
 * the callers gave them.
 */
function TradeDocumentForm({ notice, ...options }: TradeFormOptions & { notice?: string | null }) {
  const { kind, draft } = options;
  const { label, side, dueDateLabel } = TRADE_DOCUMENT_KIND_META[kind];
  // The rest, change, gathers the operations that touch more than one field: chooseAccount,
  // addProduct and fillFrom.
  const { form, warehouse, currency, rates, request, lines, prices, ...change } = useTradeForm(options);
  const { currentAccountId: account, externalNumber, withholdingRate } = form.values;
  // Worked out from request, not from the raw fields, so the line count, the total by the save
  // button and the totals panel agree with each other.
  const totals = calcTradeTotals(request.lines, request.withholdingRate);
  const hasProducts = useCompanyModules().inventory;
  // Set for sales that are not returns: SALES_INVOICE passes the chosen warehouse on to the lines
  // and add buttons, SALES_RETURN and purchases pass undefined. The kind's name is searched for
  // 'RETURN', so a new return kind must contain that word.
  const takenFrom = side === 'SALES' && !kind.includes('RETURN') ? warehouse?.value : undefined;
  const [filledFrom, setFilledFrom] = useState<string>();
  // A template applied later replaces the notice about the copy, since the form then no longer
  // holds just what was copied.
  const message = filledFrom ? `"${filledFrom}" şablonu uygulandı; fiyatları kontrol edin.` : notice;

  // Saving waits while prices are being asked for, so a line isn't stored with a price about to
  // change. After the first save of a new document the user is sent to it by its id; for a queued
  // save or an edited record redirectTo gives undefined, so no id is read from a save that is
  // still waiting.
  return (
    <FormScreen
      form={form}
      saveLabel={`${label} taslağını kaydet`}
      canSave={!prices.isAsking}
      total={request.lines.length > 0 ? totalText(totals.grandTotal, currency) : undefined}
      backTo={draft && `/finance/trade/${draft.id}`}
      redirectTo={(saved) => (form.record || saved.queued ? undefined : `/finance/trade/${saved.data.id}`)}
      testID="trade-form"
    >
      <SectionTitle>
        {form.record ? `${label} ${form.record.documentNumber} düzenle` : `Yeni ${turkishLowerCase(label)}`}
      </SectionTitle>
      {!draft && (
        <TemplateField
          kind={kind}
          onChoose={async (template) => {
            // Awaited before the name is set, so the notice doesn't claim a template that failed
            // to fill the form.
            await change.fillFrom(template);
            setFilledFrom(template.name);
          }}
        />
      )}
      {message && <Notice>{message}</Notice>}
      <CurrentAccountField
        label={side === 'SALES' ? 'Müşteri' : 'Tedarikçi'}
        newType={side === 'SALES' ? 'CUSTOMER' : 'SUPPLIER'}
        value={account}
        onChange={change.chooseAccount}
        error={form.errorOf('currentAccountId')}
      />
      {currency !== 'TRY' && (
        <RateField label={`Kur (1 ${currency} = ? TRY)`} required {...form.field('exchangeRate')} />
      )}
      <FieldRow>
        <DateField label="Belge tarihi" required {...form.field('documentDate')} />
        <DateField label={dueDateLabel} {...form.field('dueDate')} />
      </FieldRow>
      <FoldedFields
        title="Diğer bilgiler"
        holds={joinTexts(
          warehouse?.options?.find(({ value }) => value === warehouse.value)?.label,
          externalNumber,
          withholdingRate && `Tevkifat ${withholdingRate}`,
        )}
        errors={[warehouse?.error, form.errorOf('externalNumber'), form.errorOf('withholdingRate')]}
      >
        {warehouse && <PickerField {...warehouse} />}
        <TextField label="Harici belge no (isteğe bağlı)" maxLength={60} {...form.field('externalNumber')} />
        {supportsWithholding(kind) && (
          <PickerField
            label="Tevkifat (isteğe bağlı)"
            placeholder="Tevkifat yok"
            allowClear
            options={withholdingOptions}
            {...form.field('withholdingRate')}
          />
        )}
      </FoldedFields>
      {account && hasProducts && !kind.includes('RETURN') && (
        <RecentProducts
          accountId={account.id}
          side={side}
          onAdd={(line) => lines.updateLines(addLine(line))}
        />
      )}
      <SectionTitle>{`Satırlar (${request.lines.length})`}</SectionTitle>
      <TradeLineList
        lines={lines}
        currency={currency}
        rates={rates}
        noteOf={prices.noteOf}
        warehouseId={takenFrom}
      />
      {prices.haveFailed && (
        <RefreshError
          message="Bazı satırlarda carinin fiyatı alınamadı. Kaydetmeden önce fiyatları kontrol edin."
          onRetry={prices.askAgain}
        />
      )}
      <AddLineButtons warehouseId={takenFrom} onPick={change.addProduct} updateLines={lines.updateLines} />
      <FieldMessage error={form.errorOf('lines')} />
      {request.lines.length > 0 && <TotalsPanel totals={totals} currency={currency} />}
      <TextField label="Not (isteğe bağlı)" multiline maxLength={1000} {...form.field('notes')} />
      {!draft && request.lines.length > 0 && <SaveTemplatePanel document={request} />}
    </FormScreen>
  );
}
