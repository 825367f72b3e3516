/*
 * Shows an e-invoice before it is imported, as the service has read it. The target kind decides
 * the document's label and whether the other party is called customer or supplier. Below the
 * totals comes either a link to the matched account or the switch for opening a new one, then a
 * notice if the invoice was imported before, the warnings and the lines. It holds no state: the
 * switch's value belongs to the caller.
 */
import { useRouter } from 'expo-router';
import type { UblImportPreview } from '@/data';
import { Badge, View } from '@/design-system';
import { TRADE_DOCUMENT_KIND_META } from '@/domain';
import {
  date,
  joinTexts,
  KeyValue,
  KeyValues,
  LinkRow,
  money,
  Notice,
  Panel,
  qty,
  ReportRow,
  SectionTitle,
  Toggle,
} from '@/ui';

type InvoicePreviewProps = {
  preview: UblImportPreview;
  /** Whether the import opens an account for whoever has issued the invoice. */
  createAccount: boolean;
  /**
   * Called only from the switch, which is shown only while no account matches.
   */
  onChangeCreateAccount: (createAccount: boolean) => void;
};

/** What an e-invoice says, and what the company knows of it already. */
export function InvoicePreview({ preview, createAccount, onChangeCreateAccount }: InvoicePreviewProps) {
  const router = useRouter();
  // `matchedAccount` and `duplicate` may be missing, and each decides on a part of the screen. A
  // duplicate adds a notice and a link to the earlier document but hides nothing else.
  const { invoice, party, matchedAccount, duplicate, warnings, lines } = preview;
  const { label, side } = TRADE_DOCUMENT_KIND_META[preview.targetKind];
  // One currency serves the totals and the amounts of the lines.
  const { currency } = invoice;
  // Also used as a computed key below, so the row with the party's name and tax number is labelled
  // by its role.
  const partner = side === 'SALES' ? 'Müşteri' : 'Tedarikçi';
  // The payable amount stated in the invoice stands above the one the system has computed, so a
  // difference can be seen. A line's discount is listed only if it is a number other than zero:
  // "0.00" becomes 0 and is left out.
  return (
    <>
      <Panel>
        <View style={{ alignSelf: 'flex-start' }}>
          <Badge label={`${label} olarak aktarılacak`} tone="info" />
        </View>
        <KeyValue label="Fatura no" value={invoice.number} emphasize />
        <KeyValues
          values={{
            'Senaryo / tip': joinTexts(invoice.profileId || 'e-Fatura', invoice.typeCode),
            Tevkifat: invoice.withholdingRate,
            Tarih: date(invoice.issueDate),
            [partner]: joinTexts(party.name, party.taxIdentifier),
          }}
        />
        <KeyValue label="Ödenecek tutar" value={money(invoice.payableAmount, currency)} emphasize />
        <KeyValue label="Sistem hesabı" value={money(preview.computedPayable, currency)} />
      </Panel>
      {matchedAccount ? (
        <LinkRow
          title={`Eşleşen cari: ${matchedAccount.code} ${matchedAccount.name}`}
          onPress={() => router.push(`/current-accounts/${matchedAccount.id}`)}
        />
      ) : (
        <Panel>
          <Toggle
            label="Cari bulunamadı — faturadaki bilgilerle yeni cari aç"
            value={createAccount}
            onChange={onChangeCreateAccount}
          />
        </Panel>
      )}
      {duplicate && (
        <>
          <Notice tone="error">Bu fatura daha önce aktarılmış.</Notice>
          <LinkRow
            title={duplicate.documentNumber}
            onPress={() => router.push(`/finance/trade/${duplicate.id}`)}
          />
        </>
      )}
      {warnings.map((warning) => (
        <Notice key={warning} tone="warning">
          {warning}
        </Notice>
      ))}
      <Panel>
        <SectionTitle>Kalemler</SectionTitle>
        {lines.map((line, index) => (
          <ReportRow
            // biome-ignore lint/suspicious/noArrayIndexKey: the lines stay as they came
            key={index}
            title={line.description}
            subtitle={
              line.matchedProduct
                ? `${line.matchedProduct.code} — ${line.matchedProduct.name}`
                : 'Hizmet satırı'
            }
            values={[
              ['Miktar', qty(line.quantity, line.unitCode)],
              ['Birim fiyat', money(line.unitPrice, currency)],
              ...(Number(line.discountAmount)
                ? [['İskonto', money(line.discountAmount, currency)] as const]
                : []),
              ['KDV %', qty(line.taxRate)],
            ]}
          />
        ))}
      </Panel>
    </>
  );
}
