import { type CreateRetailSaleRequest, type DecimalString, roundMoney } from '@/domain';
import { sum } from '@/lib';
import type { RetailProduct } from './retail-api';

/** Quantities are whole pieces. */
export type CartLine = { product: RetailProduct; quantity: number };

export const lineKey = ({ id, productVariantId }: RetailProduct) => `${id} ${productVariantId ?? ''}`;

/** Puts pieces of a product in the cart, or takes them out. A line keeps its place until it is empty. */
export function changeCart(cart: readonly CartLine[], product: RetailProduct, by: number): CartLine[] {
  const isSame = (line: CartLine) => lineKey(line.product) === lineKey(product);
  const lines = cart.some(isSame) ? cart : [...cart, { product, quantity: 0 }];
  return lines
    .map((line) => (isSame(line) ? { ...line, quantity: line.quantity + by } : line))
    .filter(({ quantity }) => quantity > 0);
}

/** The cart with these products as they are by now. */
export const takePrices = (cart: readonly CartLine[], products: readonly RetailProduct[]) =>
  cart.map((line) => {
    const product = products.find((one) => lineKey(one) === lineKey(line.product));
    return product ? { ...line, product } : line;
  });

export const amountOf = ({ product, quantity }: CartLine) => quantity * Number(product.priceGross);

export const dueFor = (cart: readonly CartLine[], discount: number) =>
  Math.max(0, roundMoney(sum(cart.map(amountOf)) - discount));

/** What the customer gives, as typed. Blank cash stands for all that the card leaves. */
export type Payment = { cash: DecimalString; card: DecimalString };

export const NO_PAYMENT: Payment = { cash: '', card: '' };

/** What is paid wholly by card follows the amount due, also when the cart or its discount changes after that. */
export type PaymentChoice = Payment | 'BY_CARD';

export const paymentOf = (choice: PaymentChoice, due: number): Payment =>
  choice === 'BY_CARD' ? { cash: '0', card: due.toFixed(2) } : choice;

export function settle(due: number, payment: Payment) {
  const card = Number(payment.card || 0);
  const rest = Math.max(0, due - card);
  const cash = payment.cash ? Number(payment.cash) : rest;
  const change = cash + card - due;
  return { cash, card, rest, change, isShort: change < -0.004 };
}

/** The service prices the lines and applies the campaigns itself, unless the customer was asked for the full price. */
export const saleRequest = (
  cart: readonly CartLine[],
  { cash, card }: ReturnType<typeof settle>,
  applyCampaigns: boolean,
): CreateRetailSaleRequest => ({
  lines: cart.map(({ product, quantity }) => ({
    productId: product.id,
    productVariantId: product.productVariantId ?? undefined,
    quantity: String(quantity),
    discountRate: '0',
  })),
  cashAmount: cash.toFixed(2),
  cardAmount: card.toFixed(2),
  applyCampaigns,
});
