/*
 * Creates the categories, brands and tags and then sorts the existing products into them by
 * patterns in their names. The category comes first, as the brand follows from its code; the tags
 * depend on the name alone. "Bar Taburesi Ihlara" fits OTUR, so it gets the brand CINAR and the
 * tag "Yeni sezon".
 */
import { createBrandRequestSchema, createProductCategoryRequestSchema } from '@/domain';
import { companyAge, type HistoryEvent } from '../history';

/** By code, each with what the names of its products hold. The first that fits counts. */
const categories = {
  MASA: ['Masa ve sehpa', /Masası|Sehpa/],
  OTUR: ['Oturma grubu', /Sandalye|Kanepe|Berjer|Tabure/],
  DOLAP: ['Dolap ve raf', /Ünitesi|Kitaplık|Dolabı|Gardırop/],
  YATAK: ['Yatak odası', /Baza/],
  MALZ: ['Üretim malzemesi', /Kereste|Levha|Kumaş|Vernik|Tutkal|Bandı/],
  HIRD: ['Hırdavat', /Menteşe|Rayı|Ayağı|Amortisör/],
} as const;

/**
 * By code, each with its name and the categories it makes. MALZ belongs to no brand, so its
 * products get none.
 */
const brands = {
  CINAR: ['Çınar', ['MASA', 'OTUR', 'DOLAP', 'YATAK']],
  KARATAY: ['Karatay Hırdavat', ['HIRD']],
} as const;

const tags = {
  'Yeni sezon': /Ihlara|Bergama/,
  Kampanyalı: /Kitaplık|Berjer/,
  'Siparişe özel üretim': /300 cm|Ceviz/,
};

/**
 * Lies two days before trading begins. The products must come from a still earlier day, since
 * those added later are not sorted.
 */
export const sortProducts: HistoryEvent = {
  daysAgo: companyAge + 2,
  apply(records) {
    const groups = Object.entries(categories).map(([code, [name, pattern]]) => {
      const category = createProductCategoryRequestSchema.parse({ code, name });
      return { code, pattern, categoryId: records.productCategories.create(category).id };
    });
    const makers = Object.entries(brands).map(([code, [name, made]]) => ({
      made: new Set<string>(made),
      brandId: records.brands.create(createBrandRequestSchema.parse({ code, name })).id,
    }));
    const labels = Object.entries(tags).map(([name, pattern]) => ({
      pattern,
      tagId: records.productTags.create({ name }).id,
    }));
    for (const { id, name } of records.products.all()) {
      const group = groups.find(({ pattern }) => pattern.test(name));
      // A product that fits no category is left as it is, without tags even if its name fits one.
      if (!group) continue;
      const { categoryId, code } = group;
      records.products.update(id, {
        categoryId,
        brandId: makers.find(({ made }) => made.has(code))?.brandId,
        tagIds: labels.flatMap(({ pattern, tagId }) => (pattern.test(name) ? [tagId] : [])),
      });
    }
  },
};
