import { compareTexts, isoWeekday, roundHalfUp, sum, turkishDay, turkishTime } from '@/lib';
import type { DecimalString } from '../core/common';
import {
  CART_CAMPAIGN_TYPES,
  type CampaignChannel,
  type CampaignScope,
  type CampaignType,
} from './campaigns';

type CampaignFields<Amount> = {
  id: string;
  code: string;
  name: string;
  description?: string | null;
  type: CampaignType;
  /** The percentage, the amount or the unit price with tax, by type. */
  value: Amount;
  buyQuantity: Amount | null;
  payQuantity: Amount | null;
  minQuantity: Amount | null;
  minAmount: Amount | null;
  maxDiscount: Amount | null;
  /** "YYYY-MM-DD", as `endsAt`, which is the last day of the campaign. */
  startsAt: string;
  endsAt: string | null;
  /** ISO weekdays; this and the lists below limit nothing while they are empty. */
  daysOfWeek: readonly number[];
  /** "HH:MM", as `endTime`. */
  startTime: string | null;
  endTime: string | null;
  channels: readonly CampaignChannel[];
  scope: CampaignScope;
  productIds: readonly string[];
  categoryIds: readonly string[];
  brandIds: readonly string[];
  customerGroupIds: readonly string[];
  /** The larger goes first. */
  priority: number;
  stackable: boolean;
  usageLimit: number | null;
  usageCount: number;
  isActive: boolean;
};

/** A campaign as the service stores it. */
export type CampaignRecord = CampaignFields<DecimalString>;

/** A campaign as the evaluation reckons with it. */
export type CampaignRule = CampaignFields<number>;

export type CampaignContext = {
  /** "YYYY-MM-DD", as `campaignClock` gives it with the next two. */
  date: string;
  dayOfWeek: number;
  time: string;
  channel: CampaignChannel;
  customerGroupId?: string | null;
};

export type CampaignCartLine = {
  /** Comes back unchanged with the line's discount. */
  key: string;
  productId: string;
  categoryId?: string | null;
  brandId?: string | null;
  quantity: number;
  unitPriceGross: number;
  /** No campaign may touch the line. */
  excluded?: boolean;
};

export type CampaignEvaluation = {
  lines: {
    key: string;
    gross: number;
    discount: number;
    /** The discount in percent of `gross`. */
    discountRate: number;
    campaignIds: string[];
  }[];
  applied: { id: string; code: string; name: string; type: CampaignType; discount: number }[];
  grossTotal: number;
  totalDiscount: number;
  netTotal: number;
};

/** Day, weekday and time in Türkiye, whatever zone the device is in. */
export function campaignClock(moment = new Date()): Pick<CampaignContext, 'date' | 'dayOfWeek' | 'time'> {
  const date = turkishDay(moment);
  return { date, dayOfWeek: isoWeekday(date), time: turkishTime(moment) };
}

/** Whether `time` lies from `start` up to, but not at, `end`; a window may run past midnight. */
const isWithinHours = (time: string, start: string, end: string) =>
  start <= end ? time >= start && time < end : time >= start || time < end;

const admits = <T>(limitedTo: readonly T[], value: T) => limitedTo.length === 0 || limitedTo.includes(value);

export function isCampaignEligible(rule: CampaignRule, context: CampaignContext): boolean {
  const { startTime, endTime } = rule;
  return (
    rule.isActive &&
    (rule.usageLimit === null || rule.usageCount < rule.usageLimit) &&
    context.date >= rule.startsAt &&
    (rule.endsAt === null || context.date <= rule.endsAt) &&
    admits(rule.daysOfWeek, context.dayOfWeek) &&
    (startTime === null || endTime === null || isWithinHours(context.time, startTime, endTime)) &&
    admits(rule.channels, context.channel) &&
    admits<string | null | undefined>(rule.customerGroupIds, context.customerGroupId)
  );
}

const numberOrNull = (text: DecimalString | null) => (text === null ? null : Number(text));

export const campaignRuleFromDto = (record: CampaignRecord): CampaignRule => ({
  ...record,
  value: Number(record.value),
  buyQuantity: numberOrNull(record.buyQuantity),
  payQuantity: numberOrNull(record.payQuantity),
  minQuantity: numberOrNull(record.minQuantity),
  minAmount: numberOrNull(record.minAmount),
  maxDiscount: numberOrNull(record.maxDiscount),
});

/** A cart line while the campaigns go over it, one after the other. */
type OpenLine = {
  source: CampaignCartLine;
  gross: number;
  discount: number;
  /** A campaign that doesn't stack has taken the line. */
  locked: boolean;
  campaignIds: string[];
};

const remainingOf = (line: OpenLine) => line.gross - line.discount;

function scopeOf(rule: CampaignRule): (line: CampaignCartLine) => boolean {
  const setOf = (ids: readonly string[]) => new Set<string | null | undefined>(ids);
  switch (rule.scope) {
    case 'ALL':
      return () => true;
    case 'PRODUCTS': {
      const products = setOf(rule.productIds);
      return (line) => products.has(line.productId);
    }
    case 'CATEGORIES': {
      const categories = setOf(rule.categoryIds);
      return (line) => categories.has(line.categoryId);
    }
    case 'BRANDS': {
      const brands = setOf(rule.brandIds);
      return (line) => brands.has(line.brandId);
    }
  }
}

function linesOpenTo(rule: CampaignRule, lines: OpenLine[]): OpenLine[] {
  const isInScope = scopeOf(rule);
  return lines.filter(
    (line) =>
      !line.source.excluded &&
      !line.locked &&
      (line.discount === 0 || rule.stackable) &&
      isInScope(line.source),
  );
}

function discountLine(line: OpenLine, rule: CampaignRule, amount: number) {
  line.discount = roundHalfUp(line.discount + amount);
  line.campaignIds.push(rule.id);
  line.locked = !rule.stackable;
}

function rawLineDiscount(rule: CampaignRule, line: OpenLine): number {
  const { quantity, unitPriceGross } = line.source;
  switch (rule.type) {
    case 'PERCENT_DISCOUNT':
      return (remainingOf(line) * rule.value) / 100;
    case 'AMOUNT_DISCOUNT':
      return rule.value * quantity;
    case 'FIXED_PRICE':
      return remainingOf(line) - rule.value * quantity;
    case 'BUY_X_GET_Y':
      if (!rule.buyQuantity || !rule.payQuantity) return 0;
      return Math.floor(quantity / rule.buyQuantity) * (rule.buyQuantity - rule.payQuantity) * unitPriceGross;
    default:
      return 0;
  }
}

/** Discounts the lines one by one. Gives the whole discount, or null when the rule doesn't apply. */
function applyLineRule(rule: CampaignRule, lines: OpenLine[], grossTotal: number): number | null {
  if (rule.minAmount !== null && grossTotal < rule.minAmount) return null;

  const { minQuantity, maxDiscount } = rule;
  const candidates = linesOpenTo(rule, lines)
    .filter((line) => minQuantity === null || line.source.quantity >= minQuantity)
    .map((line) => {
      const discount = Math.max(roundHalfUp(rawLineDiscount(rule, line)), 0);
      return { line, discount: Math.min(discount, remainingOf(line)) };
    })
    .filter(({ discount }) => discount > 0);
  if (candidates.length === 0) return null;

  const wanted = sum(candidates.map(({ discount }) => discount));
  const factor = maxDiscount !== null && wanted > maxDiscount ? maxDiscount / wanted : 1;
  const shares = candidates.map(({ line, discount }) => {
    const share = roundHalfUp(discount * factor);
    discountLine(line, rule, share);
    return share;
  });
  return roundHalfUp(sum(shares));
}

/** Spreads a discount of the cart over its lines. Gives it, or null when the rule doesn't apply. */
function applyCartRule(rule: CampaignRule, lines: OpenLine[]): number | null {
  const open = linesOpenTo(rule, lines).filter((line) => remainingOf(line) > 0);
  const base = roundHalfUp(sum(open.map(remainingOf)));
  if (base <= 0 || (rule.minAmount !== null && base < rule.minAmount)) return null;

  const wanted = rule.type === 'CART_PERCENT' ? (base * rule.value) / 100 : rule.value;
  const discount = Math.min(roundHalfUp(Math.min(wanted, rule.maxDiscount ?? wanted)), base);
  if (discount <= 0) return null;

  let left = discount;
  for (const line of open) {
    const part = roundHalfUp((discount * remainingOf(line)) / base);
    const share = Math.min(part, left, remainingOf(line));
    discountLine(line, rule, share);
    left = roundHalfUp(left - share);
  }
  // The cents that rounding has left over go to the last line, or before it where that has no room.
  for (const line of open.reverse()) {
    const extra = Math.min(left, remainingOf(line));
    line.discount = roundHalfUp(line.discount + extra);
    left = roundHalfUp(left - extra);
  }
  return discount;
}

/**
 * What the campaigns take off a cart. Those on lines come before those on the whole cart, each
 * kind by priority and code. A campaign that doesn't stack keeps the lines that it discounts
 * to itself, and on the whole cart it applies only where no other has.
 */
export function evaluateCampaigns(
  rules: readonly CampaignRule[],
  cart: readonly CampaignCartLine[],
  context: CampaignContext,
): CampaignEvaluation {
  const lines = cart.map(
    (source): OpenLine => ({
      source,
      gross: roundHalfUp(source.unitPriceGross * source.quantity),
      discount: 0,
      locked: false,
      campaignIds: [],
    }),
  );
  const grossTotal = roundHalfUp(sum(lines.map((line) => line.gross)));
  const eligible = rules
    .filter((rule) => isCampaignEligible(rule, context))
    .sort((a, b) => b.priority - a.priority || compareTexts(a.code, b.code));
  const isCartRule = (rule: CampaignRule) => CART_CAMPAIGN_TYPES.includes(rule.type);

  const applied: CampaignEvaluation['applied'] = [];
  const record = ({ id, code, name, type }: CampaignRule, discount: number | null) => {
    if (discount !== null) applied.push({ id, code, name, type, discount });
  };
  for (const rule of eligible.filter((rule) => !isCartRule(rule))) {
    record(rule, applyLineRule(rule, lines, grossTotal));
  }
  for (const rule of eligible.filter(isCartRule)) {
    if (rule.stackable || applied.length === 0) record(rule, applyCartRule(rule, lines));
  }

  const totalDiscount = roundHalfUp(sum(lines.map((line) => line.discount)));
  return {
    lines: lines.map(({ source, gross, discount, campaignIds }) => ({
      key: source.key,
      gross,
      discount,
      discountRate: gross > 0 ? Math.round((discount / gross) * 1_000_000) / 10_000 : 0,
      campaignIds,
    })),
    applied,
    grossTotal,
    totalDiscount,
    netTotal: roundHalfUp(grossTotal - totalDiscount),
  };
}
