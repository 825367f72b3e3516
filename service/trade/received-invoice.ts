/*
 * Reads the XML of an invoice from another company into a plain object, with amounts as decimal
 * strings. readInvoice takes the head itself and leaves lines and parties to lineOf and partyOf.
 * What is indispensable, such as a party or an amount, throws the same error when it is missing,
 * while optional texts become undefined.
 */
import { roundMoney, WITHHOLDING_RATES } from '@/domain';
import { invalid } from '../http';
import { elementsAt, readXml, textAt, type XmlElement } from './xml';

const noInvoice = () => invalid('Bu XML bir fatura değil.');

function numberAt(element: XmlElement, path: string): number {
  const text = textAt(element, path);
  // Only plain digits with a point pass, so an empty text, "-5", "1e3" and "1,000.00" are all
  // refused.
  if (!/^\d+(\.\d+)?$/.test(text)) throw noInvoice();
  return Number(text);
}

/** The company or person that an invoice names. */
function partyOf(invoice: XmlElement, role: string) {
  const [party] = elementsAt(invoice, `${role}/Party`);
  if (!party) throw noInvoice();
  const person = ['FirstName', 'FamilyName'].map((name) => textAt(party, `Person/${name}`)).filter(Boolean);
  const taxNumber = elementsAt(party, 'PartyIdentification/ID').find(({ attributes }) =>
    ['VKN', 'TCKN'].includes(attributes.schemeID ?? ''),
  );
  return {
    name: textAt(party, 'PartyName/Name') || person.join(' '),
    taxIdentifier: taxNumber?.text.trim() || undefined,
    taxOffice: textAt(party, 'PartyTaxScheme/TaxScheme/Name') || undefined,
  };
}

/** The code of the tax office's lists that stands for VAT. */
const vat = '0015';

function lineOf(line: XmlElement) {
  const quantity = numberAt(line, 'InvoicedQuantity');
  const price = numberAt(line, 'Price/PriceAmount');
  // The discount is derived from this: 3 pieces at 10 with a net of 27 give 3.00, and a net above
  // 30 gives 0.00.
  const net = numberAt(line, 'LineExtensionAmount');
  const taxes = elementsAt(line, 'TaxTotal/TaxSubtotal');
  // Without a VAT entry the first tax listed counts, and without any tax the rate is 0.
  const tax = taxes.find((one) => textAt(one, 'TaxCategory/TaxScheme/TaxTypeCode') === vat) ?? taxes[0];
  // The unit price keeps two to four decimals: 12.5 becomes 12.50 and 12.345 stays as it is.
  return {
    description: textAt(line, 'Item/Name').slice(0, 500),
    codes: ['SellersItemIdentification', 'BuyersItemIdentification', 'StandardItemIdentification']
      .map((name) => textAt(line, `Item/${name}/ID`))
      .filter(Boolean),
    quantity: String(quantity),
    unitCode: elementsAt(line, 'InvoicedQuantity')[0]?.attributes.unitCode,
    unitPrice: price.toFixed(4).replace(/0{1,2}$/, ''),
    // However an invoice writes its discounts down, they are what is missing from the price.
    discountAmount: Math.max(0, roundMoney(quantity * price) - net).toFixed(2),
    taxRate: (tax && textAt(tax, 'Percent')) || '0',
  };
}

/** An e-invoice as somebody else has issued it to the company. */
export function readInvoice(xml: string) {
  const invoice = readXml(xml);
  const lines = elementsAt(invoice, 'InvoiceLine').map(lineOf);
  if (invoice.name !== 'Invoice' || lines.length === 0) throw noInvoice();
  // A percentage of 50 becomes 5/10; one that is not among the known rates leaves the withholding
  // rate undefined.
  const withheld = Number(textAt(invoice, 'WithholdingTaxTotal/TaxSubtotal/Percent'));
  return {
    number: textAt(invoice, 'ID'),
    profileId: textAt(invoice, 'ProfileID') || undefined,
    typeCode: textAt(invoice, 'InvoiceTypeCode'),
    issueDate: textAt(invoice, 'IssueDate'),
    currency: textAt(invoice, 'DocumentCurrencyCode'),
    exchangeRate: textAt(invoice, 'PricingExchangeRate/CalculationRate') || undefined,
    withholdingRate: WITHHOLDING_RATES.find((rate) => rate === `${withheld / 10}/10`),
    payableAmount: numberAt(invoice, 'LegalMonetaryTotal/PayableAmount').toFixed(2),
    issuer: partyOf(invoice, 'AccountingSupplierParty'),
    receiver: partyOf(invoice, 'AccountingCustomerParty'),
    lines,
  };
}

export type ReceivedInvoice = ReturnType<typeof readInvoice>;
