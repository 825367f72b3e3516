/*
 * Describes sample companies' current accounts compactly and opens them as one event in the
 * company's history. The lists give names, cities, groups and habits; the remaining details, such
 * as tax numbers, phones and e-mails, are computed from the name and the position in the list.
 * When the event is applied, groups and payment terms are created first, then each account that
 * refers to them, and last its opening balance. The same list therefore gives the same identities
 * each time.
 */
import {
  type CurrentAccountStatus,
  type CurrentAccountType,
  createCurrentAccountRequestSchema,
} from '@/domain';
import { isValidTaxIdentifier } from '@/domain/core/common/identifiers';
import { turkishLowerCase } from '@/lib';
import { companyAge, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { openAccount } from './accounts';
import { bookOnAccount } from './ledger';

/** About how much an account trades at once, every how many days, and how many days later it pays. */
type Habit = { amount: number; every: number; pays: number };

type More = {
  status?: CurrentAccountStatus;
  currency?: string;
  riskLimit?: string;
  /** The balance that the company began with; above 0 the account owes it. */
  opening?: number;
  /**
   * Travels with the entry, but opening the accounts books nothing from it.
   */
  habit?: Habit;
};

/**
 * The city also serves as the tax office of accounts that are not individuals. Without a group the
 * account is opened under none.
 */
export type Opening = More & { name: string; city: string; type: CurrentAccountType; group?: string };

/**
 * Keeps the lists short: habit(32_600, 50, 35) means about 32600 at a time, every 50 days, paid 35
 * days later.
 */
const habit = (amount: number, every: number, pays: number): Habit => ({ amount, every, pays });

/** The accounts of one group, each with its city and what else is known of it. */
const accounts = (
  type: CurrentAccountType,
  group: string | undefined,
  known: Record<string, readonly [city: string, more?: More]>,
) => Object.entries(known).map(([name, [city, more]]): Opening => ({ name, city, type, group, ...more }));

/**
 * Position matters here. Tax number, phone, missing e-mail and payment term all follow from the
 * index, so an entry inserted in the middle changes these for every later account; one added at
 * the end leaves them alone. Names are object keys and must be unique within a group, or the later
 * entry silently replaces the earlier in an untyped object.
 */
export const furnitureAccounts: Opening[] = [
  ...accounts('CUSTOMER', 'Mimarlar', {
    'Ada Mimarlık Ltd. Şti.': ['Konya', { opening: 48250.5 }],
    'Çağdaş Dekorasyon': ['Konya', { habit: habit(32_600, 50, 35) }],
    'Atölye Kuzey Mimarlık': ['Ankara', { opening: 16400, habit: habit(52_700, 55, 28) }],
    'Nar İç Mimarlık': ['İzmir', { habit: habit(42_600, 62, 41) }],
    'Mavi Çizgi Tasarım Ofisi': ['İstanbul', { habit: habit(71_300, 70, 33), riskLimit: '150000' }],
    'Yalın Mekân Mimarlık': ['Eskişehir', { opening: 8300 }],
    'Nordheim Interiors GmbH': [
      'Hamburg',
      { currency: 'EUR', riskLimit: '40000', opening: 12850, habit: habit(2400, 60, 45) },
    ],
  }),
  ...accounts('CUSTOMER', 'Oteller', {
    'Akasya Otelcilik A.Ş.': ['Antalya', { opening: 186400, riskLimit: '750000' }],
    'Ilgın Kaplıca Oteli': ['Konya', { opening: 15990, habit: habit(28_700, 75, 40) }],
    'Kapadokya Taş Konak': ['Nevşehir', { status: 'PASSIVE' }],
    'Palmiye Sahil Oteli': ['Muğla', { habit: habit(99_200, 80, 52), riskLimit: '200000' }],
    'Şelale Termal Otel': ['Afyonkarahisar', { opening: 33750, habit: habit(63_600, 66, 30) }],
    'Köprübaşı Butik Otel': ['Mardin', { habit: habit(36_300, 90, 37) }],
    'Yayla Dağ Evleri': ['Rize', { habit: habit(24_500, 85, 61) }],
  }),
  ...accounts('CUSTOMER', 'Mobilya mağazaları', {
    'Beyaz Ev Mobilya': ['Ankara', { opening: 22175.9, habit: habit(40_300, 34, 30) }],
    'Ege Yapı Market': ['İzmir', { opening: 35820.25, habit: habit(30_200, 40, 44) }],
    'İpek Mobilya Galerisi': ['Kayseri', { opening: 58700, habit: habit(48_000, 38, 29) }],
    'Öz Anadolu Mobilya': ['Konya', { opening: 3450.75, habit: habit(19_400, 45, 26) }],
    'Yuvam Mobilya': ['Bursa', { habit: habit(35_300, 36, 32) }],
    'Gözde Ev Dünyası': ['Adana', { opening: 14_200, habit: habit(27_700, 42, 38) }],
    'Modern Oda Mobilya': ['Ankara', { habit: habit(43_900, 47, 31) }],
    'Selçuklu Mobilya Center': ['Konya', { habit: habit(55_200, 33, 27), riskLimit: '120000' }],
    'Doğuş Yatak ve Mobilya': ['Gaziantep', { habit: habit(31_600, 52, 47) }],
    'Şirin Çocuk Odaları': ['Denizli', { opening: 6900, habit: habit(22_700, 48, 25) }],
    'Karadeniz Mobilya Pazarı': ['Samsun', { habit: habit(38_400, 58, 95), riskLimit: '30000' }],
    'Evren Ev Tekstili ve Mobilya': ['Mersin', { status: 'PASSIVE' }],
  }),
  ...accounts('CUSTOMER', 'Kurumlar', {
    'Güneş Koleji': ['Konya', { opening: 124000 }],
    'Bosfor Ofis Sistemleri': ['İstanbul', { opening: 91300, habit: habit(45_000, 54, 43) }],
    'Defne Konutları Site Yönetimi': ['Konya', { opening: 7640 }],
    'Bilge Çocuk Kreşi': ['Konya', { habit: habit(15_200, 95, 20) }],
    'Umut Özel Hastanesi': ['Ankara', { habit: habit(80_600, 88, 58), riskLimit: '250000' }],
    'Anka Yazılım A.Ş.': ['Ankara', { habit: habit(59_700, 110, 24) }],
    'Zirve Hukuk Bürosu': ['İstanbul', { opening: 11_250 }],
    'Deniz Diş Polikliniği': ['Antalya', { habit: habit(25_300, 120, 15) }],
    'Kitap Evi Kafe': ['Eskişehir', { habit: habit(11_200, 70, 36) }],
  }),
  ...accounts('CUSTOMER', 'İnşaat firmaları', {
    'Şahin İnşaat Taahhüt': ['Konya', { riskLimit: '50000', opening: 62400, status: 'BLOCKED' }],
    'Temel Yapı Kooperatifi': ['Karaman', { habit: habit(89_900, 64, 49), riskLimit: '300000' }],
    'Yükselen Konut A.Ş.': ['Ankara', { habit: habit(111_600, 76, 56), riskLimit: '350000' }],
    'Gökkuşağı İnşaat': ['Aksaray', { opening: 27_600, habit: habit(51_200, 84, 130), riskLimit: '60000' }],
    'Sağlam Yapı Malzemeleri': ['Konya', { habit: habit(20_000, 57, 34) }],
  }),
  ...accounts('CUSTOMER', 'Bireysel müşteriler', {
    'Ayşe Demir': ['Konya'],
    'Hasan Yıldırım': ['Konya', { opening: 9200 }],
    'Fatma Şen': ['Konya', { habit: habit(9900, 170, 9) }],
    'Mehmet Uçar': ['Karaman', { habit: habit(18_300, 190, 14) }],
    'Gülşen Öztürk': ['Konya', { habit: habit(13_600, 210, 5) }],
    'İsmail Koç': ['Aksaray', { habit: habit(8200, 160, 12) }],
  }),
  ...accounts('SUPPLIER', 'Ahşap ve levha', {
    'Toros Orman Ürünleri': ['Mersin', { opening: -143600, habit: habit(96_000, 40, 45) }],
    'Marmara Sunta ve MDF': ['Kocaeli', { opening: -87250.4, habit: habit(68_000, 45, 40) }],
    'Batı Karadeniz Kereste': ['Bolu', { habit: habit(74_000, 60, 50) }],
  }),
  ...accounts('SUPPLIER', 'Döşeme ve donanım', {
    'Usta Hırdavat': ['Konya', { habit: habit(9400, 30, 28) }],
    'Dokuma Kumaş Sanayi': ['Bursa', { opening: -31980, habit: habit(36_000, 55, 42) }],
    'Parlak Vernik ve Boya': ['İzmir', { opening: -12415.6, habit: habit(14_500, 50, 35) }],
    'Anadolu Sünger, Döşeme Malzemeleri ve Mobilya Aksesuarları Sanayi ve Ticaret Limited Şirketi': [
      'Kayseri',
      { habit: habit(18_200, 48, 33) },
    ],
    'Çelik Ayak Profil': ['Konya', { habit: habit(12_700, 44, 30) }],
    'Cam Sanat Ayna': ['Ankara', { habit: habit(8600, 65, 27) }],
  }),
  ...accounts('SUPPLIER', 'Hizmet alımları', {
    'Konya Hızlı Nakliyat': ['Konya', { habit: habit(15_600, 30, 21) }],
    'Güven Ambalaj': ['Konya', { currency: 'USD', opening: -4250 }],
  }),
  ...accounts('BOTH', 'Hizmet alımları', {
    'Usta Eller Döşeme Atölyesi': ['Konya', { opening: -5400 }],
    'Lale Torna Atölyesi': ['Konya', { opening: 2150, habit: habit(4800, 60, 20) }],
  }),
  ...accounts('OTHER', undefined, { 'Organize Sanayi Bölge Müdürlüğü': ['Konya'] }),
];

/**
 * None of these has a group, so openGroups creates just the two top groups for them and the
 * accounts get no groupId.
 */
export const designAccounts: Opening[] = [
  ...accounts('CUSTOMER', undefined, {
    'Liman Kafe': ['İzmir', { opening: 18500 }],
    'Zeytin Butik Otel': ['Çanakkale', { opening: 43750 }],
  }),
  ...accounts('SUPPLIER', undefined, { 'Çınar Mobilya': ['Konya', { opening: -26900 }] }),
];

/** A number of the right form that belongs to nobody: the stem with the check digits that fit it. */
function taxIdentifier(stem: number, checkDigits: number): string {
  // Tries 0, 1, 2 and so on, padded to the wanted width, so 5 with two digits is tried as 05. The
  // first text that passes is returned. There is no other way out of the loop, so a stem must have
  // check digits that fit. The callers' nine-digit stems give ten digits with one check digit and
  // eleven with two.
  for (let check = 0; ; check += 1) {
    const text = `${stem}${String(check).padStart(checkDigits, '0')}`;
    if (isValidTaxIdentifier(text)) return text;
  }
}

/** The name as an e-mail address writes it. */
const mailName = (name: string) =>
  turkishLowerCase(name)
    .split(' ')
    .slice(0, 2)
    .join('')
    .replaceAll('ı', 'i')
    .normalize('NFD')
    .replace(/[^a-z]/g, '');

/** What somebody would have typed into the account's form. */
function identityOf({ name, city, group }: Opening, index: number) {
  // Index 0 gives 01. From index 99 on it has three digits, as padding does not shorten.
  const number = String(index + 1).padStart(2, '0');
  // The group's name decides who is an individual, so renaming that group in the list means
  // changing it here too. The steps of 1227 and 4127 give each index its own stem: 998100000, then
  // 998104127. In mailName the dotless ı is replaced by hand because NFD does not split it, while
  // ş falls into s and a mark that the last replace removes: "Çağdaş Dekorasyon" becomes
  // cagdasdekorasyon.
  return group === 'Bireysel müşteriler'
    ? {
        kind: 'INDIVIDUAL' as const,
        taxIdentifier: taxIdentifier(998_877_000 + 1227 * index, 2),
        phone: `0555 555 01 ${number}`,
        email: `${mailName(name)}@posta.test`,
      }
    : {
        taxIdentifier: taxIdentifier(998_100_000 + 4127 * index, 1),
        taxOffice: city,
        phone: `0332 555 01 ${number}`,
        // Some have never given one.
        email: index % 7 === 3 ? undefined : `muhasebe@${mailName(name)}.test`,
      };
}

/** The groups below "Müşteriler" and "Tedarikçiler", by name. */
function openGroups({ accountGroups }: CompanyRecords, openings: readonly Opening[]) {
  // The key may be undefined so that an account without a group can be looked up like the rest,
  // and finds nothing.
  const ids = new Map<string | undefined, string>();
  // Types BOTH and OTHER create no groups of their own. The BOTH accounts in "Hizmet alımları"
  // still find theirs, because suppliers use the same name and the map is keyed by name alone.
  for (const [name, type, code] of [
    ['Müşteriler', 'CUSTOMER', 'M'],
    ['Tedarikçiler', 'SUPPLIER', 'T'],
  ] as const) {
    // The parent has to exist first, since the groups below store its id.
    const parentId = accountGroups.create({ name, code }).id;
    // The set drops repeats and keeps the order of first appearance, which fixes the numbering of
    // the codes.
    const below = new Set(openings.flatMap((one) => (one.type === type && one.group ? one.group : [])));
    for (const [index, group] of [...below].entries()) {
      // In the furniture list "Mimarlar" becomes M-1, "Oteller" M-2 and "Ahşap ve levha" T-1. A
      // name used by both customers and suppliers would be created twice, with the later id
      // replacing the earlier in the map.
      ids.set(group, accountGroups.create({ name: group, code: `${code}-${index + 1}`, parentId }).id);
    }
  }
  // Holds the lower groups only, so no account is put directly under a top group.
  return ids;
}

/**
 * The ids come back in the order of the days. Zero days is falsy and gets the name "Peşin"; 30
 * becomes "30 gün".
 */
function openTerms({ paymentTerms }: CompanyRecords) {
  return [0, 15, 30, 45, 60, 90].map(
    (netDays) =>
      paymentTerms.create({ name: netDays ? `${netDays} gün` : 'Peşin', netDays, isActive: true }).id,
  );
}

/**
 * Building the event creates nothing; the records change when apply runs. It is dated four days
 * further back than companyAge.
 */
export const openCurrentAccounts = (openings: readonly Opening[]): HistoryEvent => ({
  daysAgo: companyAge + 4,
  // Groups and terms come before the loop because each request carries their ids.
  apply(records) {
    const groups = openGroups(records, openings);
    const terms = openTerms(records);
    for (const [index, account] of openings.entries()) {
      const { name, type, group, currency, riskLimit, status = 'ACTIVE', opening = 0 } = account;
      // The six terms are dealt out in turn: index 0 gets 0 days, index 1 gets 15, and index 6
      // starts again at 0. A request that the schema rejects throws, which leaves the later
      // accounts unopened.
      const request = createCurrentAccountRequestSchema.parse({
        ...identityOf(account, index),
        name,
        type,
        currency,
        riskLimit,
        groupId: groups.get(group),
        paymentTermId: terms[index % terms.length],
      });
      // The status is not part of the request. It stands after the spread so that the entry's own,
      // or ACTIVE, wins over whatever openAccount returns. The new id is needed for the booking
      // below.
      const { id } = records.currentAccounts.create({ ...openAccount(records, request), status });
      if (opening === 0) continue;
      // The booking carries the sign as a direction and the amount without it: -87250.4 becomes
      // CREDIT with 87250.40. Zero has been skipped above, so CREDIT here means a balance below 0.
      const direction = opening > 0 ? 'DEBIT' : 'CREDIT';
      bookOnAccount(records, {
        currentAccountId: id,
        type: `OPENING_${direction}`,
        direction,
        amount: Math.abs(opening).toFixed(2),
        description: 'Açılış bakiyesi',
      });
    }
  },
});
