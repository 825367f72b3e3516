/*
 * Sets up stock cards, a supplier link, a variant and a campaign in states worth describing,
 * before the goods screens are described. Products go through one helper that fetches the card
 * first, because each update sends the version just read along with the changed fields. The steps
 * run in order, since the category id that the first one answers is used again further down.
 */
import { campaigns, groupedProducts, inventory } from '@/data';
import { describePart } from './describe-part';

describePart('goods', async (find) => {
  const change = async (product: string, changes: object) => {
    const { version } = await inventory.products.get(product).fetch();
    return inventory.products.update(product, { version, ...changes });
  };
  // Cards with texts, rules and limits to keep or clear, and a category that is out of use by now.
  const { categoryId } = await change(find('products', { name: 'Frenli Menteşe' }), {
    shortDescription: 'Yavaş kapanır',
    description: 'Vidalarıyla',
    manufacturerCode: 'FM-110',
    allowNegativeStock: false,
    isLotTracked: true,
    trackExpiry: true,
  });
  // Done only after the card was saved, so that the product still points to a category that is now
  // inactive; the campaign below names the same one.
  await inventory.categories.update(categoryId ?? '', { isActive: false });
  const rail = find('products', { name: 'Çekmece Rayı 45 cm' });
  await change(rail, { minStock: '50', maxStock: '900', weightKg: '0.8', countryOfOrigin: 'TR' });
  // Takes the product's id first, then that of the row linking it to a supplier.
  await inventory.productSuppliers.update(rail, find('productSuppliers', { productId: rail }), {
    supplierProductCode: 'CR-45',
    purchaseUnitId: find('units', { code: 'KOLI' }),
    minOrderQuantity: '5',
    priority: 1,
  });
  // One that is no goods any more.
  await change(find('products', { name: 'Sehpa Likya' }), { type: 'SERVICE' });

  const { id, variants } = await groupedProducts.get(find('products', { code: 'KLF01' })).fetch();
  // Index 1 is the second variant; the first keeps its state.
  await groupedProducts.updateVariant(id, variants.at(1)?.id ?? '', { isActive: false });

  // The form shows not all that a campaign has.
  await campaigns.create({
    code: 'BAYI_26',
    name: 'Bayilere hırdavatta sabit fiyat',
    description: 'Yalnızca bayilere',
    type: 'FIXED_PRICE',
    value: '50',
    startsAt: '2026-05-01',
    startTime: '09:00',
    endTime: '12:00',
    daysOfWeek: [6],
    channels: ['RETAIL'],
    scope: 'CATEGORIES',
    categoryIds: [categoryId ?? ''],
    minQuantity: '10',
    minAmount: '1000',
    maxDiscount: '5000',
    customerGroupIds: [find('accountGroups', {})],
    usageLimit: 3,
    stackable: true,
  });
});
