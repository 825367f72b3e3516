/*
 * Turns a picked e-invoice XML into a draft trade document. The read callback checks the file,
 * strips its attachments and asks the service for a preview, which then decides what the screen
 * offers: the account choice, the warehouse and the import button. The stripped text is kept in
 * state beside its preview, so what is imported is the same text that was previewed.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { ImportFileButton } from '@/business/import/import-file-button';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { finance, type UblImportPreview, useCompanyModules } from '@/data';
import { readFileBytes, readTextFile } from '@/devices/files';
import type { PickedFile } from '@/devices/pick-files';
import { TRADE_DOCUMENT_KIND_META } from '@/domain';
import { InvoicePreview } from '@/features/ubl-import/invoice-preview';
import { stripEmbeddedDocuments } from '@/features/ubl-import/strip-embedded-documents';
import { turkishLowerCase } from '@/lib';
import { Button, Muted, offered, PickerField, Screen, showError, useAction } from '@/ui';

/** Of the file with its attachments: a phone reads it into its memory. */
const MAX_FILE_BYTES = 25 * 1024 ** 2;
/** Of the text without them, in characters. */
const MAX_XML_LENGTH = 95_000;

/** Told by its first visible character, before a phone is kept busy with a large PDF as text. */
const isXml = (content: Uint8Array) => content.find((byte) => byte > 0x20 && byte < 0x7f) === 0x3c;

/**
 * While preview is missing, the file is still being read or was refused, and xml is empty.
 */
type Invoice = { fileName: string; xml: string; preview?: UblImportPreview };

export default function UblImportScreen() {
  const router = useRouter();
  const { inventory } = useCompanyModules();
  const warehouses = useWarehouseChoices();
  const { busy, run } = useAction();
  const [invoice, setInvoice] = useState<Invoice>();
  const [createAccount, setCreateAccount] = useState(true);
  const [chosenWarehouse, setWarehouse] = useState('');
  // The user's choice goes first as long as offered returns it; otherwise the usual warehouse is
  // used.
  const warehouseId = offered(chosenWarehouse, warehouses.options) || warehouses.usualId;

  const read = async ({ name: fileName, uri }: PickedFile) => {
    // Drops the former file's preview before anything can fail, so its import button can't stay
    // under the new file's name.
    setInvoice({ fileName, xml: '' });
    // Spaces and a UTF-8 byte order mark (EF BB BF) fall outside the range isXml looks at, so "<"
    // is still found behind them. A PDF begins with "%" and fails, as does an empty file, where
    // find gives undefined.
    if (!isXml(await readFileBytes(uri))) {
      showError('Bu dosya XML değil. Faturanın PDF’ini değil XML’ini seçin; ZIP içindeyse önce ZIP’i açın.');
      return;
    }
    const xml = stripEmbeddedDocuments(await readTextFile(uri));
    // Measured after stripping, so a large file passes if its attachments made up the bulk.
    // Exactly 95,000 characters are still accepted.
    if (xml.length > MAX_XML_LENGTH) {
      showError(
        'XML dosyası çok büyük (ekler çıkarıldıktan sonra 95 KB üstü). Faturayı entegratörünüzden ek olmadan indirin.',
      );
      return;
    }
    // State changes after the preview has come; if the request throws, the invoice stays without
    // one and can't be imported.
    setInvoice({ fileName, xml, preview: await finance.trade.previewUbl(xml) });
  };

  const preview = invoice?.preview;
  // A newer service may make documents of it that this app doesn't know.
  const isKnown = preview && Object.hasOwn(TRADE_DOCUMENT_KIND_META, preview.targetKind);
  // An unknown kind leaves this undefined, which hides the button, the preview and the warehouse
  // together.
  const kind = isKnown ? TRADE_DOCUMENT_KIND_META[preview.targetKind] : undefined;
  const movesGoods = inventory && preview?.lines.some(({ matchedProduct }) => matchedProduct);

  const importInvoice = async (xml: string) => {
    const document = await run(
      'import',
      () =>
        finance.trade.importUbl({
          xml,
          createAccount,
          warehouseId: (inventory && warehouseId) || null,
        }),
      { fallback: 'Fatura aktarılamadı.' },
    );
    // A failed import gives no document and the form stays for another try. Replacing the route
    // keeps Back from returning to an invoice already imported.
    if (document) router.replace(`/finance/trade/${document.id}`);
  };

  // Import is blocked for a duplicate, and also when no account matched and createAccount is off,
  // since the draft would have no account to belong to.
  return (
    <Screen
      footer={
        kind && (
          <Button
            label={`Taslak ${turkishLowerCase(kind.label)} oluştur`}
            loading={busy === 'import'}
            disabled={Boolean(preview?.duplicate) || (!preview?.matchedAccount && !createAccount)}
            onPress={() => importInvoice(invoice?.xml ?? '')}
          />
        )
      }
      testID="ubl-import"
    >
      <Muted>
        Entegratörünüzden veya GİB portalından indirdiğiniz e-Fatura / e-Arşiv XML dosyasını seçin. Gelen
        faturalar alış faturası, müşteriden gelen iade faturası satış iadesi olarak taslak oluşturulur.
        Ürünler kod, barkod veya adla eşleşir; eşleşmeyen satırlar hizmet satırı olur.
      </Muted>
      <ImportFileButton
        label={invoice ? `Başka XML seç (${invoice.fileName})` : 'XML dosyası seç'}
        variant="secondary"
        maxBytes={MAX_FILE_BYTES}
        read={read}
        fallback="XML okunamadı."
        disabled={busy !== null}
      />
      {kind && preview && (
        <InvoicePreview
          preview={preview}
          createAccount={createAccount}
          onChangeCreateAccount={setCreateAccount}
        />
      )}
      {kind && movesGoods && (warehouses.error || Boolean(warehouses.options?.length)) && (
        <PickerField
          label={kind.stockDirection === 'OUT' ? 'Çıkış deposu' : 'Giriş deposu'}
          options={warehouses.options}
          value={warehouseId}
          onChange={setWarehouse}
          error={warehouses.error}
          source={warehouses.source}
        />
      )}
    </Screen>
  );
}
