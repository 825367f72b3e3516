/*
 * Turns the company's records into flat rows, one builder for each report source, for the report
 * builder to filter, group and sort. Small helpers supply the account, product, project and
 * document fields, so that these have the same keys in each source that uses them. Signs carry the
 * direction: returns, outgoing stock and outgoing cash lower a sum. A value that is not known is
 * mostly null, which aggregation skips, whereas a cash amount without a rate becomes 0.
 */
import { type ReportSource, TRADE_DOCUMENT_KIND_META } from '@/domain';
import { sum, turkishDay } from '@/lib';
import { balanceOf } from '../current-accounts/ledger';
import { countedEntries } from '../finance/cash-transactions';
import { convert } from '../finance/rates';
import { standingMovements, stockBalances, stockOf, worthOf } from '../inventory/stock-balances';
import type { Stored } from '../store';
import type { TradeDocument } from '../trade/documents';
import { accountOf, lineAmounts, productOf, type ReportReader, salesRepOf } from './subjects';

/** The values of a source's fields: numbers where they count something, codes where they have options. */
export type ReportRow = Record<string, string | number | null>;

/**
 * Turns the timestamp into a plain day, the form in which report dates are compared.
 */
const dayOf = ({ createdAt }: { createdAt: string }) => turkishDay(new Date(createdAt));

/**
 * Missing accounts give null fields, so a row without an account stays in the report.
 */
function accountFields(reader: ReportReader, id: string | undefined): ReportRow {
  const { account, accountGroup } = accountOf(reader, id);
  return { accountCode: account?.code ?? null, accountName: account?.name ?? null, accountGroup };
}

/**
 * Product and warehouse are looked up independently, so a line without a product can still name
 * its warehouse.
 */
function productFields(
  reader: ReportReader,
  productId?: string | null,
  warehouseId?: string | null,
): ReportRow {
  const { product, category, brand } = productOf(reader, productId);
  return {
    productCode: product?.code ?? null,
    productName: product?.name ?? null,
    category_name: category,
    brand,
    warehouse: reader.records.warehouses.find(warehouseId ?? '')?.name ?? null,
  };
}

const projectField = ({ records }: ReportReader, id: string | null | undefined) => ({
  project: records.projects.find(id ?? '')?.name ?? null,
});

/**
 * currency is the document's own, while the amounts placed beside these fields come from
 * lineAmounts, already multiplied by the exchange rate.
 */
function documentFields(reader: ReportReader, document: Stored<TradeDocument>): ReportRow {
  const { side, category } = TRADE_DOCUMENT_KIND_META[document.kind];
  return {
    documentDate: document.documentDate,
    dueDate: document.dueDate ?? null,
    documentNumber: document.documentNumber,
    side,
    category: category === 'DELIVERY' ? 'DISPATCH' : category,
    kind: document.kind,
    status: document.status,
    currency: document.currency,
    salesRep: salesRepOf(reader, document).salesRep,
    ...projectField(reader, document.projectId),
    ...accountFields(reader, document.currentAccountId),
  };
}

/** The rows of each source; `inLira` asks for amounts that can be added up. */
export const reportRows: Record<ReportSource, (reader: ReportReader, inLira: boolean) => ReportRow[]> = {
  // One row for each line, so a document without lines has none here. Gross and quantity carry the
  // same sign, which cancels in unitPrice: a return of 2 pieces with gross -100 gives -100 / -2 =
  // 50.
  trade_lines: (reader) =>
    reader.records.tradeDocuments.all().flatMap((document) =>
      lineAmounts(document).map(({ line, quantity, gross, net, tax, total }) => ({
        ...documentFields(reader, document),
        ...productFields(reader, line.productId, document.warehouseId),
        quantity,
        unitPrice: gross / quantity,
        discountRate: Number(line.discountRate),
        netAmount: net,
        taxAmount: tax,
        totalAmount: total,
      })),
    ),
  // One row for each document, with sums built from its lines; a document without lines still
  // appears, with zeros.
  trade_documents: (reader) =>
    reader.records.tradeDocuments.all().map((document) => {
      const row = { subtotal: 0, discountTotal: 0, taxTotal: 0, grandTotal: 0 };
      for (const { gross, discount, tax, total } of lineAmounts(document)) {
        row.subtotal += gross;
        row.discountTotal += discount;
        row.taxTotal += tax;
        row.grandTotal += total;
      }
      return { ...documentFields(reader, document), ...row };
    }),
  // Without what was taken back: an expense that is no longer one counts in no category.
  cash_transactions: (reader, inLira) => {
    const { records } = reader;
    // Entries that reverse another are dropped first, and countedEntries then decides which of the
    // remaining ones count.
    const booked = records.cashTransactions.all().filter(({ reversalOfId }) => !reversalOfId);
    return countedEntries(records, booked).map((transaction) => {
      const { name, kind, currency } = records.cashAccounts.get(transaction.cashAccountId);
      const category = records.incomeExpenseCategories.find(transaction.categoryId ?? '');
      const { direction, transactionDate: day } = transaction;
      const own = Number(transaction.amount);
      // Converts with the transaction's own day, so the lira value does not follow later days.
      // Without a rate the amount is 0: the row stays but adds nothing.
      const amount = inLira ? (convert(records, own, { from: currency, day }) ?? 0) : own;
      // Just one side is filled. An outgoing 250 becomes amountIn 0, amountOut 250 and net -250.
      const [amountIn, amountOut] = direction === 'IN' ? [amount, 0] : [0, amount];
      return {
        transactionDate: day,
        documentNumber: transaction.documentNumber,
        cashAccount: name,
        cashAccountKind: kind,
        type: transaction.type,
        direction,
        incomeExpenseCategory: category?.name ?? null,
        ...accountFields(reader, transaction.currentAccountId),
        ...projectField(reader, transaction.projectId),
        description: transaction.description,
        currency,
        amountIn,
        amountOut,
        net: amountIn - amountOut,
      };
    });
  },
  // Takes no notice of inLira: balances and limits are converted whether or not the report is
  // grouped, with no day given to convert.
  current_accounts: (reader) =>
    reader.records.currentAccounts.all().map((account) => {
      // A missing rate gives null and not 0, so an unknown balance is not mistaken for a settled
      // one.
      const inLira = (amount: number) => convert(reader.records, amount, { from: account.currency }) ?? null;
      return {
        ...accountFields(reader, account.id),
        branch: reader.records.branches.find(account.branchId ?? '')?.name ?? null,
        accountType: account.type,
        status: account.status,
        currency: account.currency,
        createdAt: dayOf(account),
        balance: inLira(balanceOf(reader.records, account.id)),
        riskLimit: account.riskLimit ? inLira(Number(account.riskLimit)) : null,
      };
    }),
  // One row for each line of a standing movement; the document's date, number and type repeat on
  // its lines.
  stock_movements: (reader) =>
    standingMovements(reader.records).flatMap(({ documentDate, documentNumber, type, lines }) =>
      lines.map(({ productId, warehouseId, direction, quantity, unitCost }) => {
        // Quantity and total cost share this sign: 5 pieces going out at a unit cost of 12 give -5
        // and -60. A line without a unit cost has a null total.
        const moved = (direction === 'IN' ? 1 : -1) * Number(quantity);
        return {
          documentDate,
          documentNumber,
          movementType: type,
          direction,
          ...productFields(reader, productId, warehouseId),
          quantity: moved,
          unitCost: unitCost ? Number(unitCost) : null,
          totalCost: unitCost ? moved * Number(unitCost) : null,
        };
      }),
    ),
  products: (reader) =>
    reader.records.products.all().map((product) => {
      const { records } = reader;
      // A price that is not set counts as 0, while a price that cannot be converted becomes null.
      const inLira = (price: string | null = '0') =>
        convert(records, Number(price), { from: product.currency }) ?? null;
      const { category, brand } = productOf(reader, product.id);
      // Products that are not stocked get null for quantity and value, which keeps them out of
      // averages and apart from stocked products that have run out.
      const isStocked = product.type === 'STOCKED';
      const value = stockBalances(records, product.id).map(worthOf);
      return {
        productCode: product.code,
        productName: product.name,
        productType: product.type,
        status: product.status,
        category_name: category,
        brand,
        unit: records.units.get(product.baseUnitId).name,
        createdAt: dayOf(product),
        stockQty: isStocked ? stockOf(records, product.id).onHand : null,
        minStock: product.minStock ? Number(product.minStock) : null,
        salePrice: inLira(product.defaultSalePrice),
        purchasePrice: inLira(product.defaultPurchasePrice),
        stockValue: isStocked ? sum(value) : null,
      };
    }),
};
