/*
 * Holds the Turkish wording for the two kinds of production order in one table, so that a screen
 * looks up its texts by kind instead of choosing between them itself.
 */
import { openTable, type ProductionOrderKind } from '@/domain';

/**
 * Its type also describes an entry of the table, so both kinds answer to the same keys.
 */
const ASSEMBLY = {
  quantity: 'Üretilecek miktar',
  source: 'Bileşen deposu',
  target: 'Mamul deposu',
  start: 'Üretimi başlat',
  complete: 'Tamamla ve stoğa al',
  effect: 'Bileşenler planlanan oranda depodan düşer; mamul sarf maliyetiyle stoğa girer.',
  done: 'Üretilen miktar',
  // The quantity goes in as it comes, so the caller formats it: "12" gives "en fazla 12
  // üretilebilir".
  most: (quantity: string) => `Mevcut stokla en fazla ${quantity} üretilebilir.`,
  undo: 'Üretimi geri al',
  undoQuestion: 'Üretim geri alınsın mı?',
};

/** What an order says of itself: one takes components and makes a product of them, the other the reverse. */
export const ORDER_TEXTS = openTable<ProductionOrderKind, typeof ASSEMBLY>(() => ASSEMBLY, {
  ASSEMBLY,
  DISASSEMBLY: {
    quantity: 'Sökülecek miktar',
    source: 'Mamulün çıkacağı depo',
    target: 'Bileşenlerin gireceği depo',
    start: 'Sökümü başlat',
    complete: 'Sökümü tamamla',
    effect: 'Mamul depodan düşer; bileşenleri planlanan oranda stoğa girer.',
    done: 'Sökülen miktar',
    most: (quantity: string) => `Mevcut stokla en fazla ${quantity} sökülebilir.`,
    undo: 'Sökümü geri al',
    undoQuestion: 'Söküm geri alınsın mı?',
  },
});
