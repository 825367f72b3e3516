/*
 * Turns an invoice received as UBL XML into a draft trade document, or shows beforehand what it
 * would become. Both routes go through the same examination, which reads the XML, picks the
 * document kind and looks for the issuer's account, an earlier import and the products. The
 * preview only reports these findings, while the import refuses on some of them and then writes.
 */
import {
  calcTradeTotals,
  createCurrentAccountRequestSchema,
  createTradeDocumentRequestSchema,
  type TradeDocumentKind,
  ublImportRequestSchema,
} from '@/domain';
import { openAccount } from '../current-accounts/accounts';
import { checked, conflict, forbidden, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { type MemberContext, post } from '../route';
import { documentCard } from './document-card';
import { createDocument } from './documents';
import { permissionTo, trader } from './permissions';
import { type ReceivedInvoice, readInvoice } from './received-invoice';

/** The product that a line of somebody else's invoice means, by its code, barcode or name. */
function productFor({ products }: CompanyRecords, { codes, description }: ReceivedInvoice['lines'][number]) {
  // A code match on any active product wins over a barcode match, and a name is tried last.
  // Turkish lower case is needed there, so that "FRENLİ" equals "Frenli".
  const active = products.all().filter(({ status }) => status === 'ACTIVE');
  return (
    active.find(({ code }) => codes.includes(code)) ??
    active.find(({ variants }) =>
      variants.some(({ barcodes }) => barcodes.some(({ barcode }) => codes.includes(barcode))),
    ) ??
    active.find(({ name }) => name.toLocaleLowerCase('tr') === description.toLocaleLowerCase('tr'))
  );
}

/** What an invoice becomes, and what the company knows of it already. */
function examine({ records, can }: MemberContext, xml: string) {
  const invoice = readInvoice(xml);
  // An issuer's return invoice sends back goods that this company sold, so here it is a sales
  // return and not a purchase.
  const kind: TradeDocumentKind = invoice.typeCode === 'IADE' ? 'SALES_RETURN' : 'PURCHASE_INVOICE';
  // The permission depends on the kind, so it can be checked only after the XML has been read.
  if (!can(permissionTo('manage', kind))) throw forbidden();
  const { issuer, currency, number } = invoice;
  // An account in another currency doesn't match, even for the same issuer. The name counts only
  // when the invoice gives no tax identifier.
  const account = records.currentAccounts
    .all()
    .find(
      (one) =>
        one.currency === currency &&
        (issuer.taxIdentifier ? one.taxIdentifier === issuer.taxIdentifier : one.name === issuer.name),
    );
  const duplicate = records.tradeDocuments
    .with('currentAccountId', account?.id ?? '')
    .find((one) => one.kind === kind && one.externalNumber === number && one.status !== 'CANCELLED');
  const lines = invoice.lines.map((line) => ({ line, product: productFor(records, line) }));
  return { invoice, kind, account, duplicate, lines };
}

function preview(context: MemberContext) {
  const { xml } = context.body(ublImportRequestSchema);
  const { invoice, kind, account, duplicate, lines } = examine(context, xml);
  const { issuer, receiver, payableAmount, withholdingRate } = invoice;
  // Computed anew from the lines to be held against the payable that the invoice states; a
  // difference of up to 0.01 passes as rounding.
  const computed = calcTradeTotals(invoice.lines, withholdingRate).grandTotal;
  const own = context.company.taxIdentifier;
  return {
    targetKind: kind,
    invoice,
    party: issuer,
    computedPayable: computed.toFixed(2),
    matchedAccount: account && { id: account.id, code: account.code, name: account.name },
    duplicate: duplicate && { id: duplicate.id, documentNumber: duplicate.documentNumber },
    warnings: [
      Math.abs(computed - Number(payableAmount)) > 0.01 &&
        'Faturanın ödenecek tutarı, satırlarından hesaplanan tutardan farklı.',
      own && receiver.taxIdentifier !== own && `Fatura başka bir alıcıya düzenlenmiş: ${receiver.name}`,
    ].filter(Boolean),
    lines: lines.map(({ line, product }) => ({
      ...line,
      matchedProduct: product && { code: product.code, name: product.name },
    })),
  };
}

/**
 * Examines the XML again instead of relying on an earlier preview, and makes both refusals before
 * it opens an account or creates a document.
 */
function importInvoice(context: MemberContext) {
  const { records } = context;
  const { xml, createAccount, warehouseId } = context.body(ublImportRequestSchema);
  const { invoice, kind, account, duplicate, lines } = examine(context, xml);
  if (duplicate) throw conflict(`Bu fatura daha önce aktarılmış: ${duplicate.documentNumber}`);
  if (!account && !createAccount) throw invalid('Faturayı kesenin cari hesabı yok.');

  const { issuer, number, issueDate, currency, exchangeRate, withholdingRate } = invoice;
  // A function, so that the account is opened only when the request below finds none.
  const openIssuer = () => {
    // Eleven digits of tax identifier make an individual; any other length, or none at all, makes
    // a company.
    const request = checked(createCurrentAccountRequestSchema, {
      ...issuer,
      kind: issuer.taxIdentifier?.length === 11 ? 'INDIVIDUAL' : 'CORPORATE',
      type: kind === 'SALES_RETURN' ? 'CUSTOMER' : 'SUPPLIER',
      currency,
    });
    return records.currentAccounts.create(openAccount(records, request));
  };
  // A line without a matched product keeps its own description and amounts and goes in with no
  // product or unit.
  const request = checked(createTradeDocumentRequestSchema, {
    kind,
    currentAccountId: (account ?? openIssuer()).id,
    warehouseId,
    documentDate: issueDate,
    externalNumber: number,
    exchangeRate,
    withholdingRate,
    lines: lines.map(({ line, product }) => ({
      ...line,
      productId: product?.id,
      unitId: product?.baseUnitId,
    })),
  });
  return documentCard(records, createDocument(records, request));
}

export const ublImportRoutes = [
  post('trade-documents/import-ubl/preview', trader('manage'), preview),
  post('trade-documents/import-ubl', trader('manage'), importInvoice),
];
