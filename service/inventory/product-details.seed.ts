/*
 * Gives products made earlier their files and their suppliers, as two events of the company's
 * history. Both tables use display names, which findByName turns into ids when an event is
 * applied, so each name must match a stored record. The first event stores a file and then the
 * link that points to it; the second passes the terms of each supplier through the request schema
 * before it stores them.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type CreateProductSupplierRequest, createProductSupplierRequestSchema } from '@/domain';
import { findByName, type HistoryEvent } from '../history';
import { textPdf } from '../pdf';

/** The picture of each product that has one. */
const pictures = {
  'Meşe Yemek Masası 180 cm': 'masa',
  'Ceviz Yemek Masası 220 cm': 'masa',
  'Çalışma Masası 140 cm': 'masa',
  'Meşe Sandalye': 'sandalye',
  'Üçlü Kanepe Bergama': 'kanepe',
  'Kitaplık 5 Raflı': 'kitaplik',
};

export const photographProducts: HistoryEvent = {
  daysAgo: 200,
  apply({ products, files, productFiles }) {
    // Writes the link straight to the collection, so no former main image loses its mark here.
    // That holds because each product gets one JPEG at most; the PDF of Kitaplık 5 Raflı is stored
    // with isPrimary false and leaves its picture the main one.
    const put = (product: string, name: string, mimeType: string, bytes: Uint8Array<ArrayBuffer>) =>
      productFiles.create({
        productId: findByName(products, product).id,
        fileAssetId: files.create({ name, mimeType, bytes }).id,
        isPrimary: mimeType === 'image/jpeg',
      });
    for (const [product, picture] of Object.entries(pictures)) {
      // Three of the products share masa.jpg, yet each pass stores a file record of its own.
      const bytes = new Uint8Array(readFileSync(join(__dirname, 'pictures', `${picture}.jpg`)));
      put(product, `${picture}.jpg`, 'image/jpeg', bytes);
    }
    const steps = ['Kitaplık 5 Raflı', '', '1. Yan panelleri raflara vidalayın.', '2. Duvara sabitleyin.'];
    put('Kitaplık 5 Raflı', 'Montaj kılavuzu.pdf', 'application/pdf', textPdf(steps));
  },
};

/** By product and supplier. */
const suppliers: Record<string, Record<string, Omit<CreateProductSupplierRequest, 'currentAccountId'>>> = {
  'Meşe Kereste': {
    'Toros Orman Ürünleri': {
      supplierProductCode: 'MSE-50-KUR',
      purchasePrice: '38000',
      currency: 'TRY',
      minOrderQuantity: '2',
      leadTimeDays: 10,
      priority: 1,
      isPreferred: true,
    },
    'Batı Karadeniz Kereste': { purchasePrice: '39250', currency: 'TRY', leadTimeDays: 6, priority: 2 },
  },
  'MDF Levha 18 mm': {
    'Marmara Sunta ve MDF': {
      purchasePrice: '1450',
      currency: 'TRY',
      minOrderQuantity: '40',
      leadTimeDays: 4,
      isPreferred: true,
    },
  },
  'Çekmece Rayı 45 cm': {
    'Usta Hırdavat': { purchasePrice: '96', currency: 'TRY', leadTimeDays: 2, isPreferred: true },
  },
  'Döşemelik Kumaş': {
    'Dokuma Kumaş Sanayi': { purchasePrice: '420', currency: 'TRY', leadTimeDays: 12, isPreferred: true },
    'Anadolu Sünger, Döşeme Malzemeleri ve Mobilya Aksesuarları Sanayi ve Ticaret Limited Şirketi': {
      purchasePrice: '8.9',
      currency: 'EUR',
      leadTimeDays: 20,
    },
  },
};

export const findSuppliers: HistoryEvent = {
  daysAgo: 190,
  apply({ products, currentAccounts, productSuppliers }) {
    for (const [product, links] of Object.entries(suppliers)) {
      for (const [supplier, terms] of Object.entries(links)) {
        const { id: currentAccountId } = findByName(currentAccounts, supplier);
        // The account's id goes into the parse because it belongs to the request, while productId
        // isn't part of that and is added beside it.
        productSuppliers.create({
          productId: findByName(products, product).id,
          ...createProductSupplierRequestSchema.parse({ ...terms, currentAccountId }),
        });
      }
    }
  },
};
