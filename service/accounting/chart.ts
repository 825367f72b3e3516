/*
 * Defines a ledger account, the arithmetic on its code and the uniform chart a company starts
 * from. The hierarchy has no field of its own: the points in a code say how deep an account stands
 * and what is above it, and the other accounting code relies on that for levels, subtotals and the
 * choice of accounts that take lines. The chart is kept as plain text and parsed into a fresh
 * collection on each call.
 */
import { Collection } from '../store';

/**
 * Codes have to be distinct within a company, because a lookup by code takes the first match. An
 * account below another repeats the whole code of its parent: 120.001 stands below 120, and
 * 120.001.02 below 120.001. Nothing here records whether an account takes entry lines; that is
 * worked out from the codes of the others.
 */
export type LedgerAccount = {
  /** A main account of three digits, with a point before each sub-level. It never changes. */
  code: string;
  /**
   * An account opened for the remainder of a divided one copies this name with an ending, so
   * renaming the original later does not reach the copy.
   */
  name: string;
  /**
   * The journal book, ledger and trial balance do not ask for this, so the figures of an inactive
   * account still appear in them.
   */
  isActive: boolean;
  /** Whose account it is, for that of a customer, a supplier, a till or a bank account. */
  currentAccountId?: string;
  /**
   * Looked up only for a holder without a currentAccountId, which goes first when a subsidiary
   * account is searched for.
   */
  cashAccountId?: string;
};

/**
 * Counts the parts between points: 1 for "120", 2 for "120.001", 3 for "120.001.02". The trial
 * balance adds up its totals from level 1, and accounts of that level cannot be deleted.
 */
export const levelOf = (code: string) => code.split('.').length;

/** The code above this one; the empty text for a main account. */
export const parentCode = (code: string) => code.slice(0, Math.max(0, code.lastIndexOf('.')));

/** The groups of the uniform chart of accounts, under which a balance sheet lists them. */
export const ACCOUNT_GROUPS: Readonly<Record<string, string>> = {
  10: 'Hazır Değerler',
  11: 'Menkul Kıymetler',
  12: 'Ticari Alacaklar',
  13: 'Diğer Alacaklar',
  15: 'Stoklar',
  17: 'Yıllara Yaygın İnşaat ve Onarım Maliyetleri',
  18: 'Gelecek Aylara Ait Giderler ve Gelir Tahakkukları',
  19: 'Diğer Dönen Varlıklar',
  22: 'Ticari Alacaklar',
  23: 'Diğer Alacaklar',
  24: 'Mali Duran Varlıklar',
  25: 'Maddi Duran Varlıklar',
  26: 'Maddi Olmayan Duran Varlıklar',
  27: 'Özel Tükenmeye Tabi Varlıklar',
  28: 'Gelecek Yıllara Ait Giderler ve Gelir Tahakkukları',
  29: 'Diğer Duran Varlıklar',
  30: 'Mali Borçlar',
  32: 'Ticari Borçlar',
  33: 'Diğer Borçlar',
  34: 'Alınan Avanslar',
  35: 'Yıllara Yaygın İnşaat ve Onarım Hakedişleri',
  36: 'Ödenecek Vergi ve Diğer Yükümlülükler',
  37: 'Borç ve Gider Karşılıkları',
  38: 'Gelecek Aylara Ait Gelirler ve Gider Tahakkukları',
  39: 'Diğer Kısa Vadeli Yabancı Kaynaklar',
  40: 'Mali Borçlar',
  42: 'Ticari Borçlar',
  43: 'Diğer Borçlar',
  44: 'Alınan Avanslar',
  47: 'Borç ve Gider Karşılıkları',
  48: 'Gelecek Yıllara Ait Gelirler ve Gider Tahakkukları',
  49: 'Diğer Uzun Vadeli Yabancı Kaynaklar',
  50: 'Ödenmiş Sermaye',
  52: 'Sermaye Yedekleri',
  54: 'Kâr Yedekleri',
  57: 'Geçmiş Yıllar Kârları',
  58: 'Geçmiş Yıllar Zararları',
  59: 'Dönem Net Kârı (Zararı)',
};

/**
 * One account a line: three digits, one space, the name. The parser cuts by position, so a longer
 * code, a second space or an empty line in between would give a wrong account. The "(-)" is part
 * of the name and has no effect on any sum here. The first two digits of the accounts from 100 to
 * 591 are a key of ACCOUNT_GROUPS; a new account in that range needs its group there too. Those
 * from 600 on have none.
 */
const mainAccounts = `
100 Kasa
101 Alınan Çekler
102 Bankalar
103 Verilen Çekler ve Ödeme Emirleri (-)
108 Diğer Hazır Değerler
110 Hisse Senetleri
111 Özel Kesim Tahvil, Senet ve Bonoları
112 Kamu Kesimi Tahvil, Senet ve Bonoları
118 Diğer Menkul Kıymetler
119 Menkul Kıymetler Değer Düşüklüğü Karşılığı (-)
120 Alıcılar
121 Alacak Senetleri
122 Alacak Senetleri Reeskontu (-)
126 Verilen Depozito ve Teminatlar
127 Diğer Ticari Alacaklar
128 Şüpheli Ticari Alacaklar
129 Şüpheli Ticari Alacaklar Karşılığı (-)
131 Ortaklardan Alacaklar
135 Personelden Alacaklar
136 Diğer Çeşitli Alacaklar
150 İlk Madde ve Malzeme
151 Yarı Mamuller – Üretim
152 Mamuller
153 Ticari Mallar
157 Diğer Stoklar
158 Stok Değer Düşüklüğü Karşılığı (-)
159 Verilen Sipariş Avansları
180 Gelecek Aylara Ait Giderler
181 Gelir Tahakkukları
190 Devreden Katma Değer Vergisi
191 İndirilecek Katma Değer Vergisi
192 Diğer Katma Değer Vergisi
193 Peşin Ödenen Vergiler ve Fonlar
195 İş Avansları
196 Personel Avansları
197 Sayım ve Tesellüm Noksanları
220 Alıcılar
221 Alacak Senetleri
226 Verilen Depozito ve Teminatlar
240 Bağlı Menkul Kıymetler
242 İştirakler
245 Bağlı Ortaklıklar
250 Arazi ve Arsalar
251 Yer Altı ve Yer Üstü Düzenleri
252 Binalar
253 Tesis, Makine ve Cihazlar
254 Taşıtlar
255 Demirbaşlar
256 Diğer Maddi Duran Varlıklar
257 Birikmiş Amortismanlar (-)
258 Yapılmakta Olan Yatırımlar
259 Verilen Avanslar
260 Haklar
261 Şerefiye
262 Kuruluş ve Örgütlenme Giderleri
263 Araştırma ve Geliştirme Giderleri
264 Özel Maliyetler
267 Diğer Maddi Olmayan Duran Varlıklar
268 Birikmiş Amortismanlar (-)
280 Gelecek Yıllara Ait Giderler
281 Gelir Tahakkukları
295 Peşin Ödenen Vergiler ve Fonlar
300 Banka Kredileri
301 Finansal Kiralama İşlemlerinden Borçlar
303 Uzun Vadeli Kredilerin Anapara Taksitleri ve Faizleri
309 Diğer Mali Borçlar
320 Satıcılar
321 Borç Senetleri
322 Borç Senetleri Reeskontu (-)
326 Alınan Depozito ve Teminatlar
329 Diğer Ticari Borçlar
331 Ortaklara Borçlar
335 Personele Borçlar
336 Diğer Çeşitli Borçlar
340 Alınan Sipariş Avansları
360 Ödenecek Vergi ve Fonlar
361 Ödenecek Sosyal Güvenlik Kesintileri
368 Vadesi Geçmiş, Ertelenmiş veya Taksitlendirilmiş Vergi ve Diğer Yükümlülükler
370 Dönem Kârı Vergi ve Diğer Yasal Yükümlülük Karşılıkları
371 Dönem Kârının Peşin Ödenen Vergi ve Diğer Yükümlülükleri (-)
372 Kıdem Tazminatı Karşılığı
373 Maliyet Giderleri Karşılığı
380 Gelecek Aylara Ait Gelirler
381 Gider Tahakkukları
391 Hesaplanan Katma Değer Vergisi
392 Diğer Katma Değer Vergisi
397 Sayım ve Tesellüm Fazlaları
400 Banka Kredileri
401 Finansal Kiralama İşlemlerinden Borçlar
420 Satıcılar
421 Borç Senetleri
431 Ortaklara Borçlar
472 Kıdem Tazminatı Karşılığı
480 Gelecek Yıllara Ait Gelirler
500 Sermaye
501 Ödenmemiş Sermaye (-)
520 Hisse Senetleri İhraç Primleri
540 Yasal Yedekler
542 Olağanüstü Yedekler
549 Özel Fonlar
570 Geçmiş Yıllar Kârları
580 Geçmiş Yıllar Zararları (-)
590 Dönem Net Kârı
591 Dönem Net Zararı (-)
600 Yurt İçi Satışlar
601 Yurt Dışı Satışlar
602 Diğer Gelirler
610 Satıştan İadeler (-)
611 Satış İskontoları (-)
612 Diğer İndirimler (-)
620 Satılan Mamuller Maliyeti (-)
621 Satılan Ticari Mallar Maliyeti (-)
622 Satılan Hizmet Maliyeti (-)
623 Diğer Satışların Maliyeti (-)
630 Araştırma ve Geliştirme Giderleri (-)
631 Pazarlama, Satış ve Dağıtım Giderleri (-)
632 Genel Yönetim Giderleri (-)
640 İştiraklerden Temettü Gelirleri
642 Faiz Gelirleri
643 Komisyon Gelirleri
644 Konusu Kalmayan Karşılıklar
645 Menkul Kıymet Satış Kârları
646 Kambiyo Kârları
647 Reeskont Faiz Gelirleri
649 Diğer Olağan Gelir ve Kârlar
653 Komisyon Giderleri (-)
654 Karşılık Giderleri (-)
655 Menkul Kıymet Satış Zararları (-)
656 Kambiyo Zararları (-)
657 Reeskont Faiz Giderleri (-)
659 Diğer Olağan Gider ve Zararlar (-)
660 Kısa Vadeli Borçlanma Giderleri (-)
661 Uzun Vadeli Borçlanma Giderleri (-)
671 Önceki Dönem Gelir ve Kârları
679 Diğer Olağan Dışı Gelir ve Kârlar
680 Çalışmayan Kısım Gider ve Zararları (-)
681 Önceki Dönem Gider ve Zararları (-)
689 Diğer Olağan Dışı Gider ve Zararlar (-)
690 Dönem Kârı veya Zararı
691 Dönem Kârı Vergi ve Diğer Yasal Yükümlülük Karşılıkları (-)
692 Dönem Net Kârı veya Zararı
710 Direkt İlk Madde ve Malzeme Giderleri
711 Direkt İlk Madde ve Malzeme Yansıtma Hesabı
720 Direkt İşçilik Giderleri
721 Direkt İşçilik Giderleri Yansıtma Hesabı
730 Genel Üretim Giderleri
731 Genel Üretim Giderleri Yansıtma Hesabı
740 Hizmet Üretim Maliyeti
741 Hizmet Üretim Maliyeti Yansıtma Hesabı
750 Araştırma ve Geliştirme Giderleri
751 Araştırma ve Geliştirme Giderleri Yansıtma Hesabı
760 Pazarlama, Satış ve Dağıtım Giderleri
761 Pazarlama, Satış ve Dağıtım Giderleri Yansıtma Hesabı
770 Genel Yönetim Giderleri
771 Genel Yönetim Giderleri Yansıtma Hesabı
780 Finansman Giderleri
781 Finansman Giderleri Yansıtma Hesabı
900 Borçlu Nazım Hesaplar
901 Alacaklı Nazım Hesaplar
`;

/** The uniform chart, with which every company begins. */
export function createChart() {
  // Made anew on each call, so that sub-accounts opened in one company do not turn up in another.
  const chart = new Collection<LedgerAccount>();
  // Trimming removes the line breaks at both ends of the text, which would otherwise become
  // accounts with an empty code. "100 Kasa" is cut into the code "100" and the name "Kasa",
  // skipping the space at index 3.
  for (const line of mainAccounts.trim().split('\n'))
    chart.create({ code: line.slice(0, 3), name: line.slice(4), isActive: true });
  // Holds main accounts only, so at first each of them takes entry lines itself. That ends for one
  // as soon as an account is opened below it, as when the first customer gets 120.001.
  return chart;
}
