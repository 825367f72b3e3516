/*
 * Builds the calls for products, their files and suppliers, file downloads and product QR codes
 * over one client that the caller hands in. Reads go through query builders, which hold a key
 * prefix each; most writes go through helpers that share one list of prefixes, so that a changed
 * product also concerns the stock, warehouse and vehicle data under 'inv:'. The QR calls use the
 * client directly and name no prefix at all.
 */
import type {
  AddProductBarcodeRequest,
  AttachProductFileRequest,
  BulkAssignProductTagRequest,
  BulkRemoveProductTagRequest,
  CreateProductRequest,
  CreateProductSupplierRequest,
  CreateQrLabelsPdfRequest,
  DecimalString,
  PriceCheckQuery,
  ProductListQuery,
  ProductStatus,
  ProductType,
  ResolveProductQrRequest,
  UpdateProductRequest,
  UpdateProductSupplierRequest,
  VariantAttributes,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries, type ListFilters } from '../../queries/queries';
import { writesOver } from '../../queries/writes';
import type { InventoryClient } from './client';

export type ProductSummary = {
  id: string;
  code: string;
  name: string;
  type: ProductType;
  status: ProductStatus;
  categoryId?: string;
  baseUnitId: string;
  primaryImageFileAssetId?: string;
  /** Missing, like the next two, for what keeps no stock. */
  stockOnHand?: DecimalString;
  stockAvailable?: DecimalString;
  stockReserved?: DecimalString;
  /**
   * Comes even where the stock figures are missing, so it can be read without checking them first.
   */
  isLowStock: boolean;
  defaultSalePrice?: DecimalString;
  currency: string;
};

/**
 * Belongs to one variant: adding takes the variant's id, while removing takes only those of the
 * product and the barcode.
 */
export type ProductBarcode = { id: string; barcode: string; isPrimary: boolean; unitId?: string };

export type ProductVariant = {
  id: string;
  sku: string;
  isDefault: boolean;
  isActive: boolean;
  attributes?: VariantAttributes;
  barcodes: ProductBarcode[];
};

export type ProductRecord = ProductSummary & {
  /**
   * List rows don't have it, so code that needs the version must get the whole record first.
   */
  version: number;
  shortDescription?: string;
  description?: string;
  brandId?: string;
  /**
   * Ids alone; names to show must come from elsewhere.
   */
  tags: { id: string }[];
  purchaseTaxRateId?: string;
  salesTaxRateId?: string;
  salePrice2?: DecimalString;
  salePrice3?: DecimalString;
  /** Missing also for users who may not see costs. */
  defaultPurchasePrice?: DecimalString;
  allowNegativeStock?: boolean;
  minStock?: DecimalString;
  maxStock?: DecimalString;
  reorderLevel?: DecimalString;
  trackInventory: boolean;
  hasVariants: boolean;
  isSerialTracked: boolean;
  isLotTracked: boolean;
  trackExpiry: boolean;
  weightKg?: DecimalString;
  volumeM3?: DecimalString;
  widthCm?: DecimalString;
  heightCm?: DecimalString;
  depthCm?: DecimalString;
  countryOfOrigin?: string;
  manufacturerCode?: string;
  variants: ProductVariant[];
};

/** The stock of one variant in one warehouse. */
export type ProductStockBalance = {
  /**
   * Tells rows apart only together with the variant: 2 variants in 3 warehouses can give 6 rows,
   * so a product's total is a sum over them.
   */
  warehouseId: string;
  productVariantId: string;
  variantSku: string;
  quantityOnHand: DecimalString;
  quantityAvailable: DecimalString;
  quantityReserved: DecimalString;
};

/**
 * The status is any string here, so a switch over it needs a default.
 */
type ProductSerial = { id: string; serialNumber: string; status: string };

type ProductLot = {
  id: string;
  lotCode: string;
  quantityOnHand: DecimalString;
  expiryDate?: string;
};

/**
 * Holds two ids, the entry's own and that of the file asset. Both are strings, so the compiler
 * won't notice one passed for the other.
 */
export type ProductFile = {
  id: string;
  fileAssetId: string;
  originalName: string;
  mimeType: string;
  sizeBytes: number;
  uploadedByName: string;
  isPrimary: boolean;
};

export type ProductSupplier = {
  id: string;
  currentAccountId: string;
  supplierCode: string;
  supplierName: string;
  supplierProductCode?: string;
  purchaseUnitId?: string;
  /**
   * Optional apart from the currency, so a price may come without one.
   */
  purchasePrice?: DecimalString;
  currency?: string;
  minOrderQuantity?: DecimalString;
  leadTimeDays?: number;
  priority?: number;
  isPreferred: boolean;
};

/**
 * The type doesn't tie the id to the outcome: check productId itself, even after 'FOUND'.
 */
type ProductQrResolution = { outcome: 'FOUND' | 'AMBIGUOUS' | 'NOT_FOUND'; productId?: string };

/** What a product costs and where it lies, as somebody in the shop asks. */
export type PriceCheckProduct = {
  id: string;
  name: string;
  code: string;
  barcode?: string;
  brandName?: string;
  unitCode: string;
  currency: string;
  /** Without tax. */
  salePrice?: DecimalString;
  /**
   * With tax, unlike salePrice. Either may be missing without the other.
   */
  salePriceGross?: DecimalString;
  taxRate: number;
  priceLists: {
    id: string;
    name: string;
    minQuantity: DecimalString;
    unitCode: string;
    priceGross: DecimalString;
    currency: string;
  }[];
  /** Absent for what keeps no stock. */
  stock?: {
    available: DecimalString;
    warehouses: { id: string; name: string; available: DecimalString }[];
  };
};

export type PriceCheckResult = {
  /** The code that was asked for. */
  query: string;
  outcome: 'FOUND' | 'AMBIGUOUS' | 'NOT_FOUND';
  /**
   * Optional whatever the outcome is, so test for it before reading prices.
   */
  product?: PriceCheckProduct;
};

export function productCalls(client: InventoryClient) {
  const productQueries = createQueries('inv:products:', client);
  // Kept outside 'inv:', so the product writes below don't name the keys of download links.
  const fileQueries = createQueries('files:', client);
  // 'inv:' is the start of 'inv:products:' and also of the stock, report and vehicle keys. A
  // narrower prefix would leave those out when a product changes.
  const { post, patch, remove } = writesOver(client)('inv:', 'finance:', 'trade:templates:');

  return {
    products: {
      list: (query: ListFilters<ProductListQuery>) =>
        productQueries.list<ProductSummary>('products', { query }),
      get: (id: string) => productQueries.get<ProductRecord>(apiPath`products/${id}`),
      // Names 'setup:status:' for this write alone; changing or removing a product doesn't.
      create: (body: CreateProductRequest) =>
        post<ProductRecord>('products', body, { changes: ['setup:status:'] }),
      update: (id: string, body: UpdateProductRequest) => patch<ProductRecord>(apiPath`products/${id}`, body),
      setStatus: (id: string, status: ProductStatus) => patch(apiPath`products/${id}/status`, { status }),
      remove: (id: string) => remove(apiPath`products/${id}`),
      addVariant: (id: string, sku: string, attributes: VariantAttributes) =>
        post(apiPath`products/${id}/variants`, { sku, attributes }, { about: null }),
      // Its key falls under 'inv:products:', so the product writes concern checked prices as well.
      checkPrice: (query: PriceCheckQuery) =>
        productQueries.get<PriceCheckResult>('products/price-check', { query }),
      stock: (id: string) => productQueries.get<ProductStockBalance[]>(apiPath`products/${id}/stock`),
      addBarcode: (id: string, variantId: string, body: AddProductBarcodeRequest) =>
        post(apiPath`products/${id}/variants/${variantId}/barcodes`, body, { about: null }),
      removeBarcode: (id: string, barcodeId: string) => remove(apiPath`products/${id}/barcodes/${barcodeId}`),
      serials: (id: string) => productQueries.get<ProductSerial[]>(apiPath`products/${id}/serials`),
      lots: (id: string) => productQueries.get<ProductLot[]>(apiPath`products/${id}/lots`),
      bulkAssignTag: (body: BulkAssignProductTagRequest) =>
        post('products/bulk/tags', body, { idempotent: true }),
      // Goes through post to a path of its own, since the products and tags are told in a body and
      // remove is given only a path here.
      bulkRemoveTag: (body: BulkRemoveProductTagRequest) =>
        post('products/bulk/tags/remove', body, { idempotent: true }),
    },
    productFiles: {
      // Read through the product queries, not fileQueries, so that attaching or removing a file
      // concerns this list by way of 'inv:'.
      list: (productId: string) => productQueries.get<ProductFile[]>(apiPath`products/${productId}/files`),
      attach: (productId: string, body: AttachProductFileRequest) =>
        post(apiPath`products/${productId}/files`, body, { about: null }),
      setPrimary: (productId: string, fileId: string) =>
        patch(apiPath`products/${productId}/files/${fileId}/set-primary`),
      remove: (productId: string, fileId: string) => remove(apiPath`products/${productId}/files/${fileId}`),
    },
    productSuppliers: {
      list: (productId: string) =>
        productQueries.get<ProductSupplier[]>(apiPath`products/${productId}/suppliers`),
      create: (productId: string, body: CreateProductSupplierRequest) =>
        post(apiPath`products/${productId}/suppliers`, body, { about: null }),
      update: (productId: string, supplierId: string, body: UpdateProductSupplierRequest) =>
        patch(apiPath`products/${productId}/suppliers/${supplierId}`, body),
      remove: (productId: string, supplierId: string) =>
        remove(apiPath`products/${productId}/suppliers/${supplierId}`),
    },
    files: {
      // Takes only the file's id, with no product in the path, and is marked secret because the
      // answer is a link to the file.
      downloadUrl: (id: string) =>
        fileQueries.get<{ url: string }>(apiPath`files/${id}/download-url`, { secret: true }),
    },
    productQr: {
      // A post that changes nothing, hence readOnly. It bypasses both the queries and the write
      // helpers, so it has no key and outdates no data.
      resolve: (body: ResolveProductQrRequest) =>
        client.post<ProductQrResolution>('products/qr/resolve', body, { readOnly: true }),
      // Answers with the bytes of a PDF instead of JSON, which is why it needs postBinary.
      labelsPdf: (body: CreateQrLabelsPdfRequest) => client.postBinary('products/qr-labels/pdf', body),
    },
  };
}
