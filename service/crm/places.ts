/*
 * Answers business searches from a fixed list held in memory. The short tuples in known are
 * expanded once, on loading, into full places with ids and map links, and findPlaces then filters
 * these by search words and region without changing them.
 */
import { turkishLowerCase } from '@/lib';

/** A business as the maps provider knows it. */
type Place = {
  placeId: string;
  name: string;
  category: string;
  address: string;
  rating?: number;
  ratingCount?: number;
  phone?: string;
  website?: string;
  mapsUrl: string;
};

/**
 * Leaves out placeId and mapsUrl, because both are worked out from the entry's position.
 */
type Known = readonly [
  name: string,
  category: string,
  address: string,
  more?: Pick<Place, 'rating' | 'ratingCount' | 'phone' | 'website'>,
];

/**
 * The order matters: an entry put in the middle shifts the ids and map links of all that follow,
 * so adding at the end keeps the existing ones.
 */
const known: Known[] = [
  [
    'Selçuklu Mobilya Center',
    'Mobilya mağazası',
    'Nalçacı Cad. 118, Selçuklu/Konya',
    { rating: 4.4, ratingCount: 312, phone: '0332 555 04 01', website: 'https://selcuklumobilya.test' },
  ],
  [
    'Mevlana Mobilya ve Dekorasyon',
    'Mobilya mağazası',
    'Yeni İstanbul Cad. 240, Selçuklu/Konya',
    { rating: 4.1, ratingCount: 87, phone: '0332 555 04 02' },
  ],
  ['Bosna Mobilya Dünyası', 'Mobilya mağazası', 'Bosna Hersek Mah. 14, Selçuklu/Konya'],
  [
    'Yeditepe Çocuk ve Genç Odaları Mobilya Sanayi ve Ticaret Limited Şirketi',
    'Mobilya mağazası',
    'Ankara Yolu 7. km, Selçuklu/Konya',
    { rating: 3.8, ratingCount: 1204, phone: '0332 555 04 04', website: 'https://yeditepeodalari.test' },
  ],
  [
    'Meram Ahşap Atölyesi',
    'Mobilya imalatçısı',
    'Yaka Mah. 52, Meram/Konya',
    { rating: 5, ratingCount: 9, phone: '0332 555 04 05' },
  ],
  [
    'Karatay Ofis Mobilyaları',
    'Ofis mobilyası mağazası',
    'Fevziçakmak Mah. 10631. Sok. 8, Karatay/Konya',
    { rating: 4.6, ratingCount: 58, phone: '0332 555 04 06', website: 'https://karatayofis.test' },
  ],
  [
    'Zafer Mobilya Outlet',
    'Mobilya mağazası',
    'Zafer Meydanı 3, Meram/Konya',
    { rating: 2.9, ratingCount: 41 },
  ],
  [
    'Kültürpark Otel',
    'Otel',
    'Atatürk Bulvarı 21, Meram/Konya',
    { rating: 4.3, ratingCount: 2210, phone: '0332 555 04 08', website: 'https://kulturparkotel.test' },
  ],
  ['Taş Han Butik Otel', 'Otel', 'Aziziye Mah. 6, Karatay/Konya', { rating: 4.7, ratingCount: 640 }],
  [
    'Çankaya Mobilya Galerisi',
    'Mobilya mağazası',
    'Siteler, Demirhendek Cad. 90, Altındağ/Ankara',
    { rating: 4.2, ratingCount: 175, phone: '0312 555 04 10' },
  ],
  [
    'Kızılay Eczanesi',
    'Eczane',
    'Ziya Gökalp Cad. 12, Çankaya/Ankara',
    { rating: 4.9, ratingCount: 66, phone: '0312 555 04 11' },
  ],
];

/**
 * Positions count from 1, so the first entry is place-1. Where more is missing, the spread adds
 * nothing and fields such as rating are absent, not 0.
 */
export const places: readonly Place[] = known.map(([name, category, address, more], index) => ({
  placeId: `place-${index + 1}`,
  name,
  category,
  address,
  mapsUrl: `https://maps.test/place-${index + 1}`,
  ...more,
}));

/**
 * Splitting text with spaces at either end yields empty strings, which the filter drops. Blank
 * text therefore gives no words at all.
 */
const words = (text: string) => turkishLowerCase(text).split(/\s+/).filter(Boolean);
/**
 * Words may stand in any order and match inside longer ones, so "mobilya" also finds
 * "mobilyaları". With no words, every is true and a blank search or region matches all places.
 * Searching "otel" in "meram" leaves place-8 alone, as the other hotel's address is in Karatay.
 */
const holds = (text: string, searched: string) =>
  words(searched).every((word) => turkishLowerCase(text).includes(word));

/** What the provider finds: all words of the search in the name or category, and of the region in the address. */
export const findPlaces = (search: string, region: string) =>
  places.filter(
    ({ name, category, address }) => holds(`${name} ${category}`, search) && holds(address, region),
  );
