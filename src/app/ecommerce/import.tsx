/*
 * Imports orders from a file exported by a marketplace. The user picks an active channel and a
 * file; the file is read as base64, sent with the channel's id, and the counts and messages in the
 * answer are shown below. Without a usable channel the button stays disabled.
 */
import { useState } from 'react';
import { ImportFileButton } from '@/business/import/import-file-button';
import { toOptions, useQuery } from '@/data';
import { readFileBase64 } from '@/devices/files';
import { ecommerceApi, type OrderImportResult } from '@/features/ecommerce/ecommerce-api';
import { Muted, Notice, PickerField, pullToRefresh, QueryView, Screen } from '@/ui';

export default function ImportOrdersScreen() {
  const channels = useQuery(ecommerceApi.channels());
  // Undefined until the channels have loaded, which also leaves channelId undefined.
  const active = channels.data?.filter(({ isActive }) => isActive);
  const [chosenId, setChosenId] = useState('');
  // The choice counts only while it is among the active channels; otherwise the first active one
  // is used. If the chosen channel is inactive after a refresh, the selection moves on by itself.
  // With no active channel the id is undefined.
  const channelId = (active?.find(({ id }) => id === chosenId) ?? active?.[0])?.id;
  const [result, setResult] = useState<OrderImportResult>();

  return (
    <Screen
      {...pullToRefresh(channels)}
      footer={
        <ImportFileButton
          label="Sipariş dosyası seç ve aktar"
          types={['xlsx', 'csv', 'txt', 'xls']}
          maxBytes={5 * 1024 ** 2}
          disabled={channelId === undefined}
          read={async ({ uri, name: fileName }) => {
            // The button is already disabled in this case; the check also narrows the type, so
            // that channelId is a string in the request.
            if (!channelId) return;
            // Cleared before reading, so that a failed import doesn't leave the counts of the
            // previous file on the screen.
            setResult(undefined);
            // Base64 needs four characters for three bytes, so a file at the limit of 5,242,880
            // bytes grows to about 7 million characters in the request.
            const contentBase64 = await readFileBase64(uri);
            setResult(await ecommerceApi.importOrders({ channelId, fileName, contentBase64 }));
          }}
          fallback="Dosya aktarılamadı."
        />
      }
      testID="ecommerce-import"
    >
      <Muted>
        Pazaryerinin satıcı panelinden sipariş listesini Excel (.xlsx) veya CSV olarak indirip yükleyin
        (Trendyol, Hepsiburada, n11, Amazon, PttAVM, Çiçeksepeti, Pazarama…). Sipariş numarası, ürün adı, adet
        ve tutar sütunları otomatik tanınır; stok kodu/barkod ürün kartıyla eşleşirse stoktan düşer. Daha önce
        aktarılan siparişler atlanır.
      </Muted>
      <QueryView query={channels}>
        {() => (
          <PickerField
            label="Kanal"
            options={toOptions(active, ({ name }) => name)}
            value={channelId}
            onChange={setChosenId}
          />
        )}
      </QueryView>
      {result && <ImportResult {...result} />}
    </Screen>
  );
}

/**
 * Repeated messages are shown once: ['A', 'A', 'B'] gives two notices. The text is also the React
 * key, which has to be unique among its siblings.
 */
const ImportResult = ({ rows, orders, created, skipped, errors }: OrderImportResult) => (
  <>
    <Notice tone="success">
      {`${rows} satır, ${orders} sipariş okundu: ${created} yeni sipariş eklendi, ${skipped} kayıtlı sipariş atlandı.`}
    </Notice>
    {[...new Set(errors)].map((error) => (
      <Notice key={error} tone="warning">
        {error}
      </Notice>
    ))}
  </>
);
