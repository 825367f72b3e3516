/*
 * Keeps the campaigns and works out what they take off a cart. Requests become whole records
 * through campaignOf, and campaignView adds the state and the names of what is covered each time a
 * campaign is read, so neither is stored. evaluateCart only calculates; the usage counts and the
 * sum of discounts move when countUses is called for a sale, and those counts in turn decide when
 * a campaign is exhausted.
 */
import { z } from 'zod';
import {
  type CampaignCartLine,
  type CampaignChannel,
  type CampaignRecord,
  type CampaignState,
  campaignClock,
  campaignListQuerySchema,
  campaignRuleFromDto,
  type DecimalString,
  evaluateCampaigns,
  evaluateCampaignsRequestSchema,
  upsertCampaignRequestSchema,
} from '@/domain';
import { nextCode } from '../company/numbering';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { patch, post, requireMember } from '../route';
import { now, type Stored } from '../store';

export type Campaign = Omit<CampaignRecord, 'id'> & {
  /** What it has taken off so far. */
  totalDiscount: DecimalString;
};

type CampaignRequest = z.output<typeof upsertCampaignRequestSchema>;

/** The campaign as a whole: what the request leaves out is none. */
const campaignOf = (request: CampaignRequest) => ({
  description: null,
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
});

/**
 * Takes the next KMP number if the request brings no code. The counters start at zero here and are
 * not taken from the request.
 */
const newCampaign = ({ campaigns }: CompanyRecords, request: CampaignRequest): Campaign => ({
  ...campaignOf(request),
  code: request.code || nextCode(campaigns, 'KMP'),
  usageCount: 0,
  totalDiscount: '0.00',
});

/**
 * Stores the campaign at once, for callers without a request; the routes hand newCampaign to
 * resource instead.
 */
export const createCampaign = (records: CompanyRecords, request: CampaignRequest) =>
  records.campaigns.create(newCampaign(records, request));

/**
 * The order decides: a campaign that is switched off is PASSIVE even if it is also used up or
 * over. With a limit of 10 the tenth use exhausts it. The last day still counts, so one that ends
 * today is RUNNING. Weekdays and hours play no part: a campaign from 17:00 to 19:00 is RUNNING in
 * the morning too.
 */
function stateOf({ isActive, usageLimit, usageCount, startsAt, endsAt }: Campaign): CampaignState {
  const { date } = campaignClock(now());
  if (!isActive) return 'PASSIVE';
  if (usageLimit !== null && usageCount >= usageLimit) return 'EXHAUSTED';
  if (startsAt > date) return 'SCHEDULED';
  return endsAt !== null && endsAt < date ? 'ENDED' : 'RUNNING';
}

/** What the campaign covers, by name and in the order of the ids. */
function scopeNames(records: CompanyRecords, { scope, productIds, categoryIds, brandIds }: Campaign) {
  const { products, productCategories, brands } = records;
  // Uses find and not get, so a record that has been deleted since does not make the campaign
  // unreadable.
  const covered = {
    ALL: [],
    PRODUCTS: productIds.map((id) => products.find(id)),
    CATEGORIES: categoryIds.map((id) => productCategories.find(id)),
    BRANDS: brandIds.map((id) => brands.find(id)),
  };
  // An id without a record keeps its place with an empty name, so names and ids still match by
  // position.
  return covered[scope].map((record) => record?.name ?? '');
}

const campaignView = (records: CompanyRecords, campaign: Stored<Campaign>) => ({
  ...campaign,
  scopeNames: scopeNames(records, campaign),
  state: stateOf(campaign),
});

/**
 * Category and brand are left to evaluateCart, which reads them from the product.
 */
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
  // Campaigns in every state go in; the clock, the channel and the customer's group go along for
  // evaluateCampaigns to choose by.
  const rules = records.campaigns.all().map(campaignRuleFromDto);
  return evaluateCampaigns(rules, cart, { ...campaignClock(now()), channel, customerGroupId });
}

/** Counts the campaigns of a sale, or counts them back once it is undone. */
export function countUses(
  { campaigns }: CompanyRecords,
  applied: readonly { id: string; discount: number }[],
  sign: 1 | -1 = 1,
) {
  // Campaigns can be deleted after a sale, so a missing one is passed over. Undoing a discount of
  // 20 with sign -1 takes a total of '120.00' to '100.00' and the count down by one.
  for (const { id, discount } of applied) {
    const campaign = campaigns.find(id);
    if (!campaign) continue;
    campaigns.update(id, {
      usageCount: campaign.usageCount + sign,
      totalDiscount: total([Number(campaign.totalDiscount), sign * discount]).toFixed(2),
    });
  }
}

export const campaignRoutes = [
  ...resource('campaigns', {
    collection: ({ campaigns }) => campaigns,
    // The state filter below needs this view, as the stored campaign has no state.
    view: (campaign, { records }) => campaignView(records, campaign),
    can: { read: 'product.view', write: 'product.managePrice' },
    query: campaignListQuerySchema,
    search: ({ code, name }) => [code, name],
    filters: { state: (campaign, state) => state === 'ALL' || campaign.state === state },
    unique: 'code',
    create: ({ records, body }) => newCampaign(records, body(upsertCampaignRequestSchema)),
    // Replaces the campaign as a whole: an end date that is not sent is cleared. The code is the
    // exception and stays if none is sent. The counters are not part of the result, so a request
    // can't set them.
    update: ({ body }, { code }) => {
      const request = body(upsertCampaignRequestSchema);
      return { ...campaignOf(request), code: request.code || code };
    },
    updateMethod: 'PUT',
    deletable: () => true,
  }),
  patch('campaigns/:id/active', requireMember('product.managePrice'), ({ records, param, body }) => {
    // Changes the switch alone, so the caller need not send the whole campaign as for PUT.
    const { isActive } = body(z.object({ isActive: z.boolean() }));
    return campaignView(records, records.campaigns.update(param('id'), { isActive }));
  }),
  post('campaigns/evaluate', requireMember('retail.sell'), ({ records, body }) => {
    const { channel, lines, currentAccountId } = body(evaluateCampaignsRequestSchema);
    const cart = lines.map(({ quantity, unitPriceGross, ...line }) => ({
      ...line,
      quantity: Number(quantity),
      unitPriceGross: Number(unitPriceGross),
    }));
    // Null has to become undefined here, or the default would not apply and a RETAIL cart would be
    // worked out without the usual customer.
    return evaluateCart(records, channel, cart, currentAccountId ?? undefined);
  }),
];
