/*
 * Builds a PDF of QR labels for chosen products and hands it to the device's share dialog. The
 * selection is kept as product ids apart from the search, so products picked under one search term
 * stay chosen under the next. On submit the ids are resolved to variants, since the labels are
 * requested per variant, and the PDF is made from these together with size and fields.
 */
import { useState } from 'react';
import { inventory, pageOf, useQuery } from '@/data';
import { shareFile } from '@/devices/share';
import type { QrLabelField, QrLabelSize } from '@/domain';
import {
  Button,
  CheckRow,
  clearMessage,
  ListGroup,
  ListSearch,
  MultiChoiceField,
  PickerField,
  QueryView,
  Screen,
  SectionTitle,
  showError,
  toggled,
  useAction,
} from '@/ui';

const SIZE_LABELS: Record<QrLabelSize, string> = {
  '30x20': '30×20 mm',
  '40x30': '40×30 mm',
  '50x30': '50×30 mm',
  A4: 'A4 sayfa',
};

const FIELD_LABELS: Record<QrLabelField, string> = {
  logo: 'Logo',
  name: 'Ürün adı',
  code: 'Ürün kodu',
  variant: 'Varyant / SKU',
  barcodeText: 'Barkod metni',
  qr: 'QR kod',
};

export default function QrLabelsScreen() {
  const [search, setSearch] = useState('');
  // Offers active products only, and at most one page of 50; others are reached by narrowing the
  // search.
  const products = useQuery(
    pageOf(inventory.products.list({ pageSize: 50, search: search || undefined, status: 'ACTIVE' })),
  );
  const [productIds, setProductIds] = useState<string[]>([]);
  const [size, setSize] = useState<QrLabelSize>('40x30');
  const [fields, setFields] = useState<QrLabelField[]>(['name', 'code', 'qr']);
  const { busy, run } = useAction();

  // Clears the last message first, as a complaint about an empty selection would no longer fit
  // once a product is ticked.
  const toggleProduct = (id: string) => {
    clearMessage();
    setProductIds((last) => toggled(last, id));
  };
  // Ids alone are not enough to print: if none of the chosen products has a variant, it stops with
  // an error before a PDF is requested. The time in the file name keeps files from successive runs
  // apart.
  const sharePdf = async () => {
    const items = await firstVariantsOf(productIds);
    if (items.length === 0) return showError('Seçili ürünlerde yazdırılabilir varyant bulunamadı.');
    const pdf = await inventory.productQr.labelsPdf({ size, fields, items });
    await shareFile(`qr-etiketler-${Date.now()}.pdf`, pdf);
  };
  const submit = () => {
    // Checks the selection before the fields and reports one problem at a time. Nothing is fetched
    // until both hold at least one entry.
    if (productIds.length === 0) showError('En az bir ürün seçin.');
    else if (fields.length === 0) showError('En az bir etiket alanı seçin.');
    else run('pdf', sharePdf, { fallback: 'PDF oluşturulamadı.' });
  };

  return (
    <Screen footer={<Button label="PDF oluştur ve paylaş" loading={busy !== null} onPress={submit} />}>
      <ListSearch label="Ürün ara" value={search} onSearch={setSearch} />
      <PickerField label="Etiket boyutu" labels={SIZE_LABELS} value={size} onChange={setSize} />
      <MultiChoiceField
        label="Alanlar"
        labels={FIELD_LABELS}
        value={fields}
        onChange={(chosen) => {
          clearMessage();
          setFields(chosen);
        }}
      />
      <SectionTitle>{`Ürünler (${productIds.length} seçili)`}</SectionTitle>
      <QueryView
        query={products}
        errorTitle="Ürünler yüklenemedi."
        empty={{ title: 'Ürün yok', description: 'Aramayı değiştirin veya yeni ürün ekleyin.' }}
      >
        {({ items }) => (
          <ListGroup iconInset={false}>
            {items.map(({ id, code, name }) => (
              <CheckRow
                key={id}
                label={`${code} — ${name}`}
                checked={productIds.includes(id)}
                onPress={() => toggleProduct(id)}
              />
            ))}
          </ListGroup>
        )}
      </QueryView>
    </Screen>
  );
}

/** What the labels are for: of each product the first variant, where it has any. */
async function firstVariantsOf(productIds: readonly string[]) {
  const items: { productVariantId: string }[] = [];
  // Fetches one product after another, so the items keep the order of the selection and the wait
  // grows with its length. A fetch that fails rejects the whole call, and no PDF is made from the
  // rest.
  for (const id of productIds) {
    const [variant] = (await inventory.products.get(id).fetch()).variants;
    // Products without variants drop out silently: three chosen, one of them without any, give two
    // items.
    if (variant) items.push({ productVariantId: variant.id });
  }
  return items;
}
