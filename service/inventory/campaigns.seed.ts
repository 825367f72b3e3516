import { upsertCampaignRequestSchema } from '@/domain';
import { turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { createCampaign } from './campaigns';

export const openCampaigns: HistoryEvent = {
  daysAgo: 20,
  apply(records) {
    const startsAt = turkishDay(now());
    const only = (name: string) => ({
      scope: 'PRODUCTS',
      productIds: [findByName(records.products, name).id],
    });
    for (const campaign of [
      { name: 'Kitaplıkta %10 indirim', type: 'PERCENT_DISCOUNT', value: '10', ...only('Kitaplık 5 Raflı') },
      {
        name: 'Dört bar taburesi, üç öde',
        type: 'BUY_X_GET_Y',
        buyQuantity: '4',
        payQuantity: '3',
        ...only('Bar Taburesi Ihlara'),
      },
    ]) {
      createCampaign(
        records,
        upsertCampaignRequestSchema.parse({ ...campaign, startsAt, channels: ['RETAIL'] }),
      );
    }
  },
};
