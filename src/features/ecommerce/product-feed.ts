import { shareFile } from '@/devices/share';
import { type Cell, csvText, plainCsvText, withoutFormula } from '@/lib';
import { type ChannelFeedRow, type EcommerceChannel, ecommerceApi } from './ecommerce-api';

const columns: Record<string, (row: ChannelFeedRow) => Cell | null | undefined> = {
  'Stok Kodu': ({ code }) => code,
  Barkod: ({ barcode }) => barcode,
  'Ürün Adı': ({ name }) => withoutFormula(name),
  Stok: ({ stock }) => stock,
  'Satış Fiyatı (KDV dahil)': ({ salePrice }) => ({ number: salePrice }),
  'Kanal Fiyatı (KDV dahil)': ({ channelPrice }) => ({ number: channelPrice }),
  'KDV %': ({ taxRate }) => taxRate,
};

/** A channel's products as a table that marketplaces and Excel read: a marketplace takes codes only as they are. */
export function feedToCsv(rows: readonly ChannelFeedRow[]): string {
  const lines = rows.map((row) => Object.values(columns).map((read) => read(row) ?? ''));
  return csvText([Object.keys(columns), ...lines], plainCsvText);
}

/** Hands the channel's product list over, for marketplaces that take it as a file. */
export async function shareProductFeed({ id, name }: EcommerceChannel): Promise<void> {
  // A marketplace would sell what an earlier answer says is there.
  const rows = await ecommerceApi.feed(id).fetch({ fresh: true });
  await shareFile(`${name.replace(/\s+/g, '-').toLowerCase()}-urun-listesi.csv`, feedToCsv(rows));
}
