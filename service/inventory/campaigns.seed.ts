/*
 * Opens the campaigns of the history 120, 20 and 3 days ago. campaignsOf wraps each day's list in
 * an event; the list itself is built when the event is replayed, because only then can the brands,
 * products and categories be found by name. Those must have been created and named on earlier
 * days, or findByName throws and the replay stops.
 */
import { upsertCampaignRequestSchema } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { now } from '../store';
import { createCampaign } from './campaigns';

/** What is made known on one day. Campaigns begin at once, unless they say otherwise. */
const campaignsOf = (
  daysAgo: number,
  openings: (records: CompanyRecords, today: string) => object[],
): HistoryEvent => ({
  daysAgo,
  apply(records) {
    // During the replay now() is the time of the event, so this is the campaign's day and not the
    // real one. It must be read inside apply.
    const today = turkishDay(now());
    for (const campaign of openings(records, today)) {
      // The default stands before the spread, so a campaign's own startsAt wins. The spring
      // prices, made known 3 days ago to start 45 days later, begin 42 days from now.
      createCampaign(records, upsertCampaignRequestSchema.parse({ startsAt: today, ...campaign }));
    }
  },
});

const only = ({ products }: CompanyRecords, name: string) => ({
  scope: 'PRODUCTS',
  productIds: [findByName(products, name).id],
});

/**
 * Dates count from the day of the event: the first campaign began 120 days ago and runs 30 days,
 * so its last day lies 90 days back.
 */
export const openCampaigns: HistoryEvent[] = [
  campaignsOf(120, ({ brands }, today) => [
    {
      name: 'Web mağazası açılışına özel Çınar ürünlerinde 500 ₺ indirim',
      description: 'Yalnızca açılış ayında.',
      type: 'AMOUNT_DISCOUNT',
      value: '500',
      endsAt: addDays(today, 30),
      channels: ['ECOMMERCE'],
      scope: 'BRANDS',
      brandIds: [findByName(brands, 'Çınar').id],
      minAmount: '5000',
    },
  ]),
  campaignsOf(20, (records) => [
    {
      name: 'Kitaplıkta %10 indirim',
      type: 'PERCENT_DISCOUNT',
      value: '10',
      channels: ['RETAIL'],
      ...only(records, 'Kitaplık 5 Raflı'),
    },
    {
      name: 'Dört bar taburesi, üç öde',
      type: 'BUY_X_GET_Y',
      buyQuantity: '4',
      payQuantity: '3',
      channels: ['RETAIL'],
      ...only(records, 'Bar Taburesi Ihlara'),
    },
  ]),
  campaignsOf(3, (records, today) => [
    {
      name: 'Hafta içi akşam sepette %5',
      type: 'CART_PERCENT',
      value: '5',
      maxDiscount: '2500',
      daysOfWeek: [1, 2, 3, 4, 5],
      startTime: '17:00',
      endTime: '19:00',
      isActive: false,
    },
    {
      name: 'Bahar oturma grubu fiyatları',
      type: 'PERCENT_DISCOUNT',
      value: '12.5',
      startsAt: addDays(today, 45),
      endsAt: addDays(today, 75),
      scope: 'CATEGORIES',
      categoryIds: [findByName(records.productCategories, 'Oturma grubu').id],
    },
  ]),
];
