/*
 * Adds a product with variants and a few expense items to the company's history. The covers go
 * through createGroup, which makes the card, its variants, their prices and the opening stock
 * together; the expenses are written as plain cards. Both need the unit Adet, so the units must
 * exist before these events are applied.
 */
import {
  combineVariantOptions,
  createGroupedProductRequestSchema,
  createProductRequestSchema,
  variantSku,
} from '@/domain';
import { takeNumber } from '../company/numbering';
import { companyAge, findByName, type HistoryEvent } from '../history';
import { createGroup } from './product-groups';
import { createVariant } from './products';

const colors = { name: 'Renk', values: ['Krem', 'Antrasit', 'Hardal'] };
const seats = { name: 'Ölçü', values: ['Tekli', 'Üçlü'] };

/** Covers that are made in every colour and for two sizes of sofa. */
export const groupedCovers: HistoryEvent = {
  daysAgo: companyAge + 1,
  apply(records) {
    const options = [colors, seats];
    // The six combinations get the opening quantities 0, 7, 2, 9, 4 and 11, so openStock books no
    // line for the first. Only the Üçlü covers have prices of their own; the others fall back to
    // the card's 1450 and 780.
    const request = {
      code: 'KLF01',
      name: 'Koltuk Kılıfı Alaçatı',
      baseUnitId: findByName(records.units, 'Adet').id,
      defaultSalePrice: '1450',
      defaultPurchasePrice: '780',
      options,
      variants: combineVariantOptions(options).map((attributes, index) => ({
        attributes,
        sku: variantSku('KLF01', attributes, options),
        openingQuantity: String((index * 7) % 12),
        ...(attributes.Ölçü === 'Üçlü' && { salePrice: '2350', purchasePrice: '1290' }),
      })),
    };
    createGroup(records, createGroupedProductRequestSchema.parse(request));
  },
};

/** What is bought without ever lying in a warehouse, by what it usually costs. */
const expenses = { 'Nakliye Gideri': '3500', 'Elektrik Tüketimi': null, 'Kırtasiye ve Ofis Sarfı': '850' };

export const expenseItems: HistoryEvent = {
  daysAgo: companyAge + 1,
  apply(records) {
    const baseUnitId = findByName(records.units, 'Adet').id;
    for (const [name, defaultPurchasePrice] of Object.entries(expenses)) {
      const request = {
        type: 'NON_STOCKED',
        name,
        baseUnitId,
        defaultPurchasePrice: defaultPurchasePrice ?? undefined,
      };
      // Taken once per item, since the card and its default variant share it as code and SKU.
      const code = takeNumber(records, 'PRODUCT');
      records.products.create({
        ...createProductRequestSchema.parse(request),
        code,
        status: 'ACTIVE',
        variants: [createVariant(code, { isDefault: true })],
      });
    }
  },
};
