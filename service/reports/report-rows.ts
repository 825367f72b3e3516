import { calcTradeLine, type ReportSource, TRADE_DOCUMENT_KIND_META } from '@/domain';
import { sum, turkishDay } from '@/lib';
import { balanceOf } from '../current-accounts/ledger';
import { stockBalances, stockOf } from '../inventory/stock';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import type { TradeDocument } from '../trade/documents';

/** The values of a source's fields: numbers where they count something, codes where they have options. */
export type ReportRow = Record<string, string | number | null>;

type Records = CompanyRecords;

const dayOf = ({ createdAt }: { createdAt: string }) => turkishDay(new Date(createdAt));

function accountFields({ currentAccounts }: Records, id: string | undefined): ReportRow {
  const account = id ? currentAccounts.get(id) : undefined;
  return { accountCode: account?.code ?? null, accountName: account?.name ?? null };
}

function productFields({ products, warehouses }: Records, productId?: string, warehouseId?: string | null) {
  const product = productId ? products.get(productId) : undefined;
  return {
    productCode: product?.code ?? null,
    productName: product?.name ?? null,
    warehouse: warehouseId ? warehouses.get(warehouseId).name : null,
  };
}

/** Returns count as less. */
const signOf = ({ kind }: TradeDocument) => (TRADE_DOCUMENT_KIND_META[kind].isReturn ? -1 : 1);

function documentFields(records: Records, document: Stored<TradeDocument>): ReportRow {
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
    ...accountFields(records, document.currentAccountId),
  };
}

/** In the company's currency. */
function lineAmounts(document: Stored<TradeDocument>) {
  const factor = signOf(document) * Number(document.exchangeRate ?? 1);
  return document.lines.map((line) => {
    const { gross, discount, net, tax, total } = calcTradeLine(line);
    return {
      line,
      gross: factor * gross,
      discount: factor * discount,
      net: factor * net,
      tax: factor * tax,
      total: factor * total,
    };
  });
}

export const reportRows: Record<ReportSource, (records: Records) => ReportRow[]> = {
  trade_lines: (records) =>
    records.tradeDocuments.all().flatMap((document) =>
      lineAmounts(document).map(({ line, net, tax, total }) => ({
        ...documentFields(records, document),
        ...productFields(records, line.productId, document.warehouseId),
        quantity: signOf(document) * Number(line.quantity),
        unitPrice: Number(line.unitPrice),
        discountRate: Number(line.discountRate),
        netAmount: net,
        taxAmount: tax,
        totalAmount: total,
      })),
    ),
  trade_documents: (records) =>
    records.tradeDocuments.all().map((document) => {
      const row = { subtotal: 0, discountTotal: 0, taxTotal: 0, grandTotal: 0 };
      for (const { gross, discount, tax, total } of lineAmounts(document)) {
        row.subtotal += gross;
        row.discountTotal += discount;
        row.taxTotal += tax;
        row.grandTotal += total;
      }
      return { ...documentFields(records, document), ...row };
    }),
  cash_transactions: (records) =>
    records.cashTransactions.all().map((transaction) => {
      const { name, kind, currency } = records.cashAccounts.get(transaction.cashAccountId);
      const category = records.incomeExpenseCategories.find(transaction.categoryId ?? '');
      const amountIn = transaction.direction === 'IN' ? Number(transaction.amount) : 0;
      const amountOut = transaction.direction === 'OUT' ? Number(transaction.amount) : 0;
      return {
        transactionDate: transaction.transactionDate,
        documentNumber: transaction.documentNumber,
        cashAccount: name,
        cashAccountKind: kind,
        type: transaction.type,
        direction: transaction.direction,
        incomeExpenseCategory: category?.name ?? null,
        ...accountFields(records, transaction.currentAccountId),
        description: transaction.description,
        currency,
        amountIn,
        amountOut,
        net: amountIn - amountOut,
      };
    }),
  current_accounts: (records) =>
    records.currentAccounts.all().map((account) => ({
      ...accountFields(records, account.id),
      accountType: account.type,
      status: account.status,
      currency: account.currency,
      createdAt: dayOf(account),
      balance: balanceOf(records, account.id),
      riskLimit: account.riskLimit ? Number(account.riskLimit) : null,
    })),
  stock_movements: (records) =>
    records.stockMovements.all().flatMap(({ documentDate, documentNumber, type, lines }) =>
      lines.map(({ productId, warehouseId, direction, quantity, unitCost }) => {
        const moved = (direction === 'IN' ? 1 : -1) * Number(quantity);
        return {
          documentDate,
          documentNumber,
          movementType: type,
          direction,
          ...productFields(records, productId, warehouseId),
          quantity: moved,
          unitCost: unitCost ? Number(unitCost) : null,
          totalCost: unitCost ? moved * Number(unitCost) : null,
        };
      }),
    ),
  products: (records) =>
    records.products.all().map((product) => {
      const isStocked = product.type === 'STOCKED';
      const value = stockBalances(records, product.id).map((part) => part.onHand * part.averageCost);
      return {
        productCode: product.code,
        productName: product.name,
        productType: product.type,
        status: product.status,
        unit: records.units.get(product.baseUnitId).name,
        createdAt: dayOf(product),
        stockQty: isStocked ? stockOf(records, product.id).onHand : null,
        minStock: product.minStock ? Number(product.minStock) : null,
        salePrice: Number(product.defaultSalePrice ?? 0),
        purchasePrice: Number(product.defaultPurchasePrice ?? 0),
        stockValue: isStocked ? sum(value) : null,
      };
    }),
};
