import { shareFile } from '@/devices/share';
import { type ChannelFeedRow, type EcommerceChannel, ecommerceApi } from './ecommerce-api';

/** Marketplaces read decimals with a comma. */
const price = (text: string) => text.replace('.', ',');

/** Excel would run a name that begins like a formula. */
const plainText = (name: string) => name.replace(/^[=@]/, "'$&");

const columns: Record<string, (row: ChannelFeedRow) => string | null | undefined> = {
  'Stok Kodu': ({ code }) => code,
  Barkod: ({ barcode }) => barcode,
  'Ürün Adı': ({ name }) => plainText(name),
  Stok: ({ stock }) => stock,
  'Satış Fiyatı (KDV dahil)': ({ salePrice }) => price(salePrice),
  'Kanal Fiyatı (KDV dahil)': ({ channelPrice }) => price(channelPrice),
  'KDV %': ({ taxRate }) => taxRate,
};

const cell = (text: string) => (/[";\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);

/** A channel's products as a table that marketplaces and Excel read. */
export function feedToCsv(rows: readonly ChannelFeedRow[]): string {
  const lines = rows.map((row) => Object.values(columns).map((read) => cell(read(row) ?? '')));
  return `\uFEFF${[Object.keys(columns), ...lines].map((line) => line.join(';')).join('\n')}`;
}

/** Hands the channel's product list over, for marketplaces that take it as a file. */
export async function shareProductFeed({ id, name }: EcommerceChannel): Promise<void> {
  // A marketplace would sell what an earlier answer says is there.
  const rows = await ecommerceApi.feed(id).fetch({ fresh: true });
  await shareFile(`${name.replace(/\s+/g, '-').toLowerCase()}-urun-listesi.csv`, feedToCsv(rows));
}
