/*
 * Writes a trade document as UBL XML, either an invoice or a despatch advice. Small helpers build
 * the text from the inside out: a leaf escapes its value, while a branch joins its contents as
 * they are, because they are markup already and would otherwise be escaped twice. The head and the
 * two parties are shared by both forms; after them come either the shipment and its lines or the
 * taxes, totals and priced lines.
 */
import { calcTradeLine, type EDocumentType, TRADE_DOCUMENT_KIND_META, withholdingFraction } from '@/domain';
import type { CurrentAccount } from '../current-accounts/accounts';
import type { CompanyRecords } from '../records';
import type { Company } from '../users/tenants';
import { type TradeDocument, type TradeLine, totalsOf } from './documents';
import type { EDocument } from './e-documents';
import { escapeXml } from './xml';

/** An element that holds a text. */
const leaf = (name: string, value: string | number, attributes = '') =>
  `<cbc:${name}${attributes}>${escapeXml(String(value))}</cbc:${name}>`;

/** An element that holds others. */
const branch = (name: string, ...content: string[]) => `<cac:${name}>${content.join('')}</cac:${name}>`;

/** Stands for buyers who gave no number. */
const endConsumer = '11111111111';

/** Ten digits belong to a company, eleven to a person. */
function party(name: string, taxId = '', taxOffice = '') {
  // The length alone decides: the eleven digits of the end consumer give TCKN, and everything
  // else, even a missing number, gives VKN.
  const scheme = ` schemeID="${taxId.length === 11 ? 'TCKN' : 'VKN'}"`;
  return branch(
    'Party',
    branch('PartyIdentification', leaf('ID', taxId, scheme)),
    branch('PartyName', leaf('Name', name)),
    branch('PartyTaxScheme', branch('TaxScheme', leaf('Name', taxOffice))),
  );
}

/** Unit codes of UN/ECE Recommendation 20; what has none of its own is counted in pieces. */
const unitCodes: Record<string, string> = { M: 'MTR', M3: 'MTQ', LT: 'LTR' };

/**
 * The part of an invoice after the parties. The payable comes from the caller and isn't worked out
 * here, unlike the other totals, which come from the document.
 */
function invoiceContent(
  { units }: CompanyRecords,
  document: TradeDocument,
  payable: number,
  withholdingCode = '',
) {
  const { currency, withholdingRate } = document;
  const { subtotal, discountTotal, taxTotal, taxBreakdown, withholdingTotal } = totalsOf(document);
  const money = (name: string, value: number) => leaf(name, value.toFixed(2), ` currencyID="${currency}"`);
  // Serves lines, the breakdown by rate and withholding alike; the defaults are those of VAT, so
  // only withholding passes its own name and code.
  const tax = (base: number, amount: number, percent: number, name = 'KDV', code = '0015') =>
    branch(
      'TaxSubtotal',
      money('TaxableAmount', base),
      money('TaxAmount', amount),
      leaf('Percent', percent),
      branch('TaxCategory', branch('TaxScheme', leaf('Name', name), leaf('TaxTypeCode', code))),
    );
  const line = (item: TradeLine, index: number) => {
    const { net, tax: lineTax } = calcTradeLine(item);
    // A line without a unit, an unknown unit and a unit missing from the table all end at C62.
    const unit = unitCodes[units.find(item.unitId ?? '')?.code ?? ''] ?? 'C62';
    return branch(
      'InvoiceLine',
      leaf('ID', index + 1),
      leaf('InvoicedQuantity', item.quantity, ` unitCode="${unit}"`),
      money('LineExtensionAmount', net),
      branch('TaxTotal', money('TaxAmount', lineTax), tax(net, lineTax, Number(item.taxRate))),
      branch('Item', leaf('Name', item.description)),
      branch('Price', money('PriceAmount', Number(item.unitPrice) * Number(item.priceRate ?? 1))),
    );
  };
  // UBL schemas fix the order of elements: taxes, withholding, totals, then lines. Withholding is
  // taken from the tax and not from the net amount, so its base is the tax total, and a fraction
  // of 0.5 is written as 50 percent. With a subtotal of 1000, a discount of 100 and a tax of 180,
  // the total is 900 without tax and 1080 with it.
  return [
    branch(
      'TaxTotal',
      money('TaxAmount', taxTotal),
      ...taxBreakdown.map((row) => tax(row.base, row.tax, row.rate)),
    ),
    withholdingTotal > 0
      ? branch(
          'WithholdingTaxTotal',
          money('TaxAmount', withholdingTotal),
          tax(
            taxTotal,
            withholdingTotal,
            100 * withholdingFraction(withholdingRate),
            'KDV TEVKİFATI',
            withholdingCode,
          ),
        )
      : '',
    branch(
      'LegalMonetaryTotal',
      money('LineExtensionAmount', subtotal),
      money('TaxExclusiveAmount', subtotal - discountTotal),
      money('TaxInclusiveAmount', subtotal - discountTotal + taxTotal),
      money('AllowanceTotalAmount', discountTotal),
      money('PayableAmount', payable),
    ),
    ...document.lines.map(line),
  ];
}

/**
 * Carries no prices or taxes, since a despatch advice tells only what is sent.
 */
const despatchLine = ({ description, quantity }: TradeLine, index: number) =>
  branch(
    'DespatchLine',
    leaf('ID', index + 1),
    leaf('DeliveredQuantity', quantity, ' unitCode="C62"'),
    branch('Item', leaf('Name', description)),
  );

/**
 * For "Invoice" this ends in "xsd:Invoice-2".
 */
const namespace = (name: string) => `urn:oasis:names:specification:ubl:schema:xsd:${name}-2`;

/** The e-document as UBL-TR 1.2, not yet signed. */
export function ublOf(
  records: CompanyRecords,
  company: Company,
  { type, profile, documentNumber, uuid, issueDate, despatch, withholdingCode }: EDocument,
  document: TradeDocument,
  payable: number,
): string {
  // Every later choice between the two forms hangs on this flag, and root, type code and party
  // names must agree with each other.
  const isDespatch = type === 'EIRSALIYE';
  const root = isDespatch ? 'DespatchAdvice' : 'Invoice';
  const { isReturn } = TRADE_DOCUMENT_KIND_META[document.kind];
  const account: CurrentAccount = records.currentAccounts.get(document.currentAccountId);
  const seller = party(company.name, company.taxIdentifier, company.taxOffice);
  const buyer = party(account.name, account.taxIdentifier ?? endConsumer, account.taxOffice);
  // A return stays IADE even when it has a withholding rate, because that is asked first.
  const invoiceType = isReturn ? 'IADE' : document.withholdingRate ? 'TEVKIFAT' : 'SATIS';
  // Only an EFATURA takes the profile kept with the e-document; each other type has a fixed one.
  const profiles: Record<EDocumentType, string> = {
    EFATURA: profile,
    EARSIV: 'EARSIVFATURA',
    EIHRACAT: 'IHRACAT',
    EIRSALIYE: 'TEMELIRSALIYE',
    ESMM: 'EARSIVBELGE',
    EMUSTAHSIL: 'EARSIVBELGE',
  };
  // The order matters here too, as the schema expects these elements in sequence. Parts that don't
  // apply are left as empty strings and filtered out at the end.
  const content = [
    leaf('UBLVersionID', '2.1'),
    leaf('CustomizationID', 'TR1.2'),
    leaf('ProfileID', profiles[type]),
    leaf('ID', documentNumber),
    leaf('CopyIndicator', 'false'),
    leaf('UUID', uuid),
    leaf('IssueDate', issueDate),
    isDespatch ? leaf('DespatchAdviceTypeCode', 'SEVK') : leaf('InvoiceTypeCode', invoiceType),
    isDespatch ? '' : leaf('DocumentCurrencyCode', document.currency),
    leaf('LineCountNumeric', document.lines.length),
    branch(isDespatch ? 'DespatchSupplierParty' : 'AccountingSupplierParty', seller),
    branch(isDespatch ? 'DeliveryCustomerParty' : 'AccountingCustomerParty', buyer),
    ...(isDespatch
      ? [
          branch(
            'Shipment',
            leaf('ID', '1'),
            branch(
              'Delivery',
              branch('Despatch', leaf('ActualDespatchDate', despatch?.despatchDate ?? issueDate)),
            ),
          ),
          ...document.lines.map(despatchLine),
        ]
      : invoiceContent(records, document, payable, withholdingCode)),
  ];
  // The default namespace follows the root element, which has no prefix; the other two bind the
  // prefixes that branch and leaf write.
  const namespaces = [
    `xmlns="${namespace(root)}"`,
    `xmlns:cac="${namespace('CommonAggregateComponents')}"`,
    `xmlns:cbc="${namespace('CommonBasicComponents')}"`,
  ].join(' ');
  return `<?xml version="1.0" encoding="UTF-8"?>\n<${root} ${namespaces}>${content.filter(Boolean).join('\n')}</${root}>`;
}
