/*
 * Holds the state of a new expense voucher and turns it into a request. The fields edit `Values`;
 * `toRequest` drops blank lines and whatever the chosen settlement doesn't use. The hook computes
 * totals, rate and completeness from that same request, so what the screen shows and what is
 * submitted follow the same rules. The line helpers are used by the form's buttons to add lines.
 */
import type { CurrentAccountRef } from '@/business/current-account-field';
import { bindLines, newLineKey } from '@/business/lines/lines';
import {
  type PickedQuantity,
  type ProductPick,
  pickedQuantity,
  variantOf,
} from '@/business/use-barcode-lookup';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { finance, Permission, toOptions, useChoices, usePermissions } from '@/data';
import {
  createExpenseVoucherSchema,
  type DecimalString,
  type ExpenseVoucherBasis,
  type ExpenseVoucherSettlement,
  expenseVoucherTotals,
  goodsName,
} from '@/domain';
import { money, useForm, useToday } from '@/ui';
import { expenseVouchers } from './expense-vouchers-api';

type VoucherLine = PickedQuantity & {
  key: string;
  /** Absent, like its unit and variant, for work and for goods that aren't kept in stock. */
  productId?: string;
  productVariantId?: string | null;
  unitId?: string;
  description: string;
  unitPrice: DecimalString;
};

type Values = {
  documentDate: string;
  currentAccountId: CurrentAccountRef | null;
  personName: string;
  personTaxId: string;
  warehouseId: string;
  withholdingRate: DecimalString;
  amountBasis: ExpenseVoucherBasis;
  settlement: ExpenseVoucherSettlement;
  cashAccountId: string | null;
  categoryId: string;
  lines: readonly VoucherLine[];
};

/**
 * Has no key, because each line needs its own: `newVoucherLine` makes one, and the form's first
 * line uses a fixed one.
 */
const emptyLine = { description: '', quantity: '1', unitPrice: '' };

export const newVoucherLine = (): VoucherLine => ({ ...emptyLine, key: newLineKey() });

/**
 * The quantity isn't looked at: a new line already starts with '1', so checking it would make no
 * line count as blank.
 */
export const isBlankLine = ({ productId, description, unitPrice }: VoucherLine) =>
  !productId && !description.trim() && !unitPrice;

/** Adds a product, in place of a line in which nothing stands yet. */
export const addProduct = (pick: ProductPick) => (lines: readonly VoucherLine[]) => [
  ...lines.filter((line) => !isBlankLine(line)),
  {
    ...newVoucherLine(),
    ...pickedQuantity(pick),
    productId: pick.product.id,
    productVariantId: variantOf(pick),
    unitId: pick.product.baseUnitId,
    description: goodsName(pick.product, pick.variantId),
  },
];

/**
 * The form keeps choices that don't apply at the moment, and they are cleared only here. A cash
 * account picked before switching to ACCOUNT is sent as null, yet is still there on switching
 * back. The warehouse is sent only if a line holds a product. A rate of '20' becomes 20; an empty
 * one becomes 0.
 */
function toRequest({ currentAccountId: account, cashAccountId, settlement, ...values }: Values) {
  const lines = values.lines.filter((line) => !isBlankLine(line));
  return {
    ...values,
    currentAccountId: account?.id ?? null,
    warehouseId: lines.some(({ productId }) => productId) ? values.warehouseId : null,
    // What is no number withholds nothing.
    withholdingRate: Number(values.withholdingRate) || 0,
    settlement,
    cashAccountId: settlement === 'CASH' ? cashAccountId : null,
    lines,
  };
}

/** Whether there is all that a voucher needs. */
function isComplete({
  lines,
  currentAccountId,
  personName,
  settlement,
  cashAccountId,
}: ReturnType<typeof toRequest>) {
  // A name of two characters will do in place of an account, but only for a cash payment from a
  // chosen cash account. With ACCOUNT and just a name, the name check passes and the last one
  // fails, as `currentAccountId` is null. The array check matters too: `every` is true for an
  // empty list.
  return (
    lines.length > 0 &&
    lines.every(
      ({ description, quantity, unitPrice }) =>
        description.trim() && Number(quantity) > 0 && Number(unitPrice) > 0,
    ) &&
    (currentAccountId !== null || (personName ?? '').length >= 2) &&
    (settlement === 'CASH' ? cashAccountId : currentAccountId) !== null
  );
}

export function useVoucherForm() {
  const { can } = usePermissions();
  const mayPay = can(Permission.CASH_TRANSACT);
  const categories = useChoices(finance.incomeExpense.expenseCategories());
  const warehouses = useWarehouseChoices();
  // Somebody who may not pay from cash starts with ACCOUNT, in step with the form, which then
  // doesn't offer CASH.
  const initialValues: Values = {
    documentDate: useToday('turkey'),
    currentAccountId: null,
    personName: '',
    personTaxId: '',
    warehouseId: warehouses.usualId,
    withholdingRate: '20',
    amountBasis: 'GROSS',
    settlement: mayPay ? 'CASH' : 'ACCOUNT',
    cashAccountId: null,
    categoryId: '',
    lines: [{ ...emptyLine, key: 'first' }],
  };
  const form = useForm({
    initialValues,
    choices: {
      warehouseId: warehouses.options,
      categoryId: toOptions(
        categories.data?.filter(({ isActive }) => isActive),
        ({ name }) => name,
      ),
    },
    schema: createExpenseVoucherSchema,
    toRequest,
    submit: expenseVouchers.create,
    success: ({ number, netTotal, withholdingTotal }) =>
      `${number} düzenlendi: ${money(netTotal)} ödenecek, ${money(withholdingTotal)} stopaj.`,
    fallback: 'Gider pusulası düzenlenemedi.',
  });

  // Worked out anew on each render, so blank lines count neither in the totals nor against
  // completeness.
  const { values } = form;
  const request = toRequest(values);
  return {
    form,
    lines: bindLines(form, 'lines'),
    mayPay,
    rate: request.withholdingRate,
    totals: expenseVoucherTotals(request.lines, request.withholdingRate, values.amountBasis),
    hasProducts: request.lines.some(({ productId }) => productId),
    isComplete: isComplete(request),
    categories,
    warehouses: warehouses.source,
  };
}
