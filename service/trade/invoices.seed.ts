/*
 * Lays down past deals for a furniture maker and a design office as history events, which the
 * trade area hands on as part of its history. Each deal is a short entry that invoices or orders
 * turns into events, and the spreads join these into one flat list per company. Days are relative,
 * so the deals keep their age whenever the history is built. Accounts and goods are given by name,
 * so a name has to be spelled alike wherever it recurs.
 */
import type { HistoryEvent } from '../history';
import { invoices, orders } from './deals.seed';

/**
 * The payments are chosen to leave some invoices open. The sale of 82 days ago, due after 30, is
 * settled by two halves, while that of 44 days ago has no payment and is 14 days overdue. The
 * unpaid purchases are all still within their term. No payment is older than its invoice, and the
 * shares of one invoice add up to 1 at most. Entries are not strictly in order of age, as 55
 * stands before 58.
 */
export const furnitureDeals: HistoryEvent[] = [
  ...invoices('SALES_INVOICE', [
    {
      daysAgo: 82,
      with: 'Akasya Otelcilik A.Ş.',
      dueIn: 30,
      lines: { 'Otel Baza ve Başlık Seti': 24, Montaj: 24 },
      paid: [
        { daysAgo: 65, share: 0.5 },
        { daysAgo: 37, share: 0.5 },
      ],
    },
    {
      daysAgo: 79,
      with: 'Beyaz Ev Mobilya',
      dueIn: 30,
      lines: { 'Üçlü Kanepe Bergama': 3, 'Berjer Göreme': 6 },
      paid: [{ daysAgo: 51 }],
    },
    {
      daysAgo: 74,
      with: 'Ege Yapı Market',
      dueIn: 45,
      lines: { 'Kitaplık 5 Raflı': 12, 'TV Ünitesi 160 cm': 6 },
      paid: [{ daysAgo: 30 }],
    },
    {
      daysAgo: 68,
      with: 'Güneş Koleji',
      dueIn: 60,
      lines: { 'Çalışma Masası 140 cm': 30, 'Ofis Dolabı Kilitli': 10, Montaj: 10 },
      paid: [{ daysAgo: 44, share: 0.6 }],
    },
    {
      daysAgo: 61,
      with: 'İpek Mobilya Galerisi',
      dueIn: 30,
      lines: { 'Gardırop 3 Kapılı': 3, 'Meşe Sandalye': 24 },
      paid: [{ daysAgo: 23 }],
    },
    {
      daysAgo: 55,
      with: 'Bosfor Ofis Sistemleri',
      dueIn: 45,
      lines: { 'Toplantı Masası 300 cm': 2, 'Ofis Dolabı Kilitli': 12 },
      paid: [{ daysAgo: 16 }],
    },
    {
      daysAgo: 58,
      with: 'Ayşe Demir',
      dueIn: 0,
      lines: { 'Meşe Yemek Masası 180 cm': 1, 'Meşe Sandalye': 6, 'Yerine Teslim': 1 },
      paid: [{ daysAgo: 58, by: 'Mağaza Kasası' }],
    },
    {
      daysAgo: 44,
      with: 'Öz Anadolu Mobilya',
      dueIn: 30,
      lines: { 'Meşe Yemek Masası 180 cm': 3, 'Meşe Sandalye': 18 },
    },
    {
      daysAgo: 38,
      with: 'Beyaz Ev Mobilya',
      dueIn: 30,
      lines: { 'Üçlü Kanepe Bergama': 4, 'Berjer Göreme': 8 },
      paid: [{ daysAgo: 9 }],
    },
    {
      daysAgo: 33,
      with: 'Ilgın Kaplıca Oteli',
      dueIn: 30,
      lines: { 'Otel Baza ve Başlık Seti': 8, 'Yerine Teslim': 1 },
      paid: [{ daysAgo: 12, share: 0.5 }],
    },
    {
      daysAgo: 27,
      with: 'Çağdaş Dekorasyon',
      dueIn: 30,
      lines: { 'Ceviz Yemek Masası 220 cm': 3, 'Meşe Sandalye': 24 },
      paid: [{ daysAgo: 5, share: 0.4 }],
    },
    {
      daysAgo: 21,
      with: 'Akasya Otelcilik A.Ş.',
      dueIn: 45,
      lines: { 'Berjer Göreme': 8, 'TV Ünitesi 160 cm': 4 },
    },
    {
      daysAgo: 11,
      with: 'Hasan Yıldırım',
      dueIn: 0,
      lines: { 'Üçlü Kanepe Bergama': 1, 'Yerine Teslim': 1 },
      paid: [{ daysAgo: 11, by: 'Mağaza Kasası' }],
    },
    {
      daysAgo: 6,
      with: 'Bosfor Ofis Sistemleri',
      dueIn: 45,
      lines: { 'Çalışma Masası 140 cm': 6, 'Kitaplık 5 Raflı': 6 },
    },
    {
      daysAgo: 3,
      with: 'Ege Yapı Market',
      dueIn: 45,
      lines: { 'Kitaplık 5 Raflı': 10 },
    },
    {
      daysAgo: 1,
      with: 'Defne Konutları Site Yönetimi',
      dueIn: 15,
      lines: { 'Meşe Yemek Masası 180 cm': 1, 'Meşe Sandalye': 12 },
    },
  ]),
  ...invoices('PURCHASE_INVOICE', [
    {
      daysAgo: 80,
      with: 'Toros Orman Ürünleri',
      dueIn: 45,
      lines: { 'Meşe Kereste': 6 },
      paid: [{ daysAgo: 36 }],
    },
    {
      daysAgo: 66,
      with: 'Marmara Sunta ve MDF',
      project: 'Güneş Koleji derslikleri',
      dueIn: 30,
      lines: { 'MDF Levha 18 mm': 80, 'Suntalam Levha 18 mm': 60 },
      paid: [{ daysAgo: 35 }],
    },
    {
      daysAgo: 52,
      with: 'Dokuma Kumaş Sanayi',
      project: 'Akasya Otel oda yenileme',
      dueIn: 30,
      lines: { 'Döşemelik Kumaş': 240 },
      paid: [{ daysAgo: 19 }],
    },
    { daysAgo: 39, with: 'Toros Orman Ürünleri', dueIn: 45, lines: { 'Meşe Kereste': 5 } },
    { daysAgo: 28, with: 'Marmara Sunta ve MDF', dueIn: 30, lines: { 'MDF Levha 18 mm': 60 } },
    { daysAgo: 25, with: 'Parlak Vernik ve Boya', dueIn: 30, lines: { 'Parlak Vernik': 60 } },
    { daysAgo: 14, with: 'Usta Hırdavat', dueIn: 30, lines: { 'Frenli Menteşe': 120 } },
  ]),
  ...orders([
    { daysAgo: 8, with: 'Akasya Otelcilik A.Ş.', dueIn: 21, lines: { 'Otel Baza ve Başlık Seti': 16 } },
    { daysAgo: 4, with: 'İpek Mobilya Galerisi', dueIn: 14, lines: { 'Gardırop 3 Kapılı': 2 } },
    { daysAgo: 2, with: 'Güneş Koleji', dueIn: 30, lines: { 'Kitaplık 5 Raflı': 20 } },
  ]),
];
/**
 * Only sales, and of services: this company has no purchases or orders here. The first invoice, 70
 * days old and due after 15, fell due 55 days ago and was paid a day later. The second, 34 days
 * old and due after 30, is 4 days overdue with half of it paid, so the company has one open
 * invoice to show. The trade area uses this list alone, whereas the furniture deals are joined
 * with further ones.
 */
export const designDeals: HistoryEvent[] = [
  ...invoices('SALES_INVOICE', [
    {
      daysAgo: 70,
      with: 'Liman Kafe',
      dueIn: 15,
      lines: { 'İç Mekân Projesi': 1, 'Üç Boyutlu Görsel': 4 },
      paid: [{ daysAgo: 54 }],
    },
    {
      daysAgo: 34,
      with: 'Zeytin Butik Otel',
      dueIn: 30,
      lines: { 'İç Mekân Projesi': 2, 'Uygulama Takibi': 1 },
      paid: [{ daysAgo: 20, share: 0.5 }],
    },
  ]),
];
