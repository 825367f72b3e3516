/*
 * Puts the type, currency and tax setting of a price list into one line of Turkish text, with the
 * type labels it needs.
 */
import type { PriceList } from '@/data';
import { labelled, type PriceListType } from '@/domain';
import { joinTexts } from '@/ui';

export const PRICE_LIST_TYPE_LABELS = labelled<PriceListType>({ SALES: 'Satış', PURCHASE: 'Alış' });

/** "Satış · EUR · vergi hariç" */
export const describeList = ({ type, currency, isTaxInclusive }: PriceList) =>
  joinTexts(PRICE_LIST_TYPE_LABELS[type], currency, isTaxInclusive ? 'vergi dahil' : 'vergi hariç');
