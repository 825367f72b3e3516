import type { z } from 'zod';
import {
  type CampaignCartLine,
  type CampaignChannel,
  type CampaignRecord,
  campaignClock,
  campaignRuleFromDto,
  type DecimalString,
  evaluateCampaigns,
  evaluateCampaignsRequestSchema,
  type upsertCampaignRequestSchema,
} from '@/domain';
import { nextCode } from '../company/numbering';
import type { CompanyRecords } from '../records';
import { post, requireMember } from '../route';
import { now } from '../store';

export type Campaign = Omit<CampaignRecord, 'id'> & {
  /** What it has taken off so far. */
  totalDiscount: DecimalString;
};

export function createCampaign(
  { campaigns }: CompanyRecords,
  request: z.output<typeof upsertCampaignRequestSchema>,
) {
  return campaigns.create({
    buyQuantity: null,
    payQuantity: null,
    minQuantity: null,
    minAmount: null,
    maxDiscount: null,
    endsAt: null,
    startTime: null,
    endTime: null,
    ...request,
    usageLimit: request.usageLimit ?? null,
    code: request.code || nextCode(campaigns, 'KMP'),
    usageCount: 0,
    totalDiscount: '0',
  });
}

type CartLine = Omit<CampaignCartLine, 'categoryId' | 'brandId'>;

/** What the running campaigns take off a cart. Without an account, the till sells to its usual customer. */
export function evaluateCart(
  records: CompanyRecords,
  channel: CampaignChannel,
  lines: readonly CartLine[],
  currentAccountId = channel === 'RETAIL' ? records.retailSettings.defaultCustomerId : null,
) {
  const cart = lines.map((line) => {
    const { categoryId, brandId } = records.products.get(line.productId);
    return { ...line, categoryId, brandId };
  });
  const customerGroupId = records.currentAccounts.find(currentAccountId ?? '')?.groupId;
  const rules = records.campaigns.all().map(campaignRuleFromDto);
  return evaluateCampaigns(rules, cart, { ...campaignClock(now()), channel, customerGroupId });
}

export const campaignRoutes = [
  post('campaigns/evaluate', requireMember('retail.sell'), ({ records, body }) => {
    const { channel, lines, currentAccountId } = body(evaluateCampaignsRequestSchema);
    const cart = lines.map(({ quantity, unitPriceGross, ...line }) => ({
      ...line,
      quantity: Number(quantity),
      unitPriceGross: Number(unitPriceGross),
    }));
    return evaluateCart(records, channel, cart, currentAccountId ?? undefined);
  }),
];
