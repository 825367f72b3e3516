/*
 * Asks for a year, has the service close it once the user has confirmed, and shows the outcome.
 * The year goes from the digits field through the confirmation to `accountingApi.closeYear`, whose
 * answer lands in `result` and is drawn by `Result` under the panel.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import {
  Button,
  ConfirmAction,
  DigitsField,
  LinkRow,
  Muted,
  money,
  Notice,
  Panel,
  SectionTitle,
  useToday,
} from '@/ui';
import { accountingApi, type YearCloseResult } from './accounting-api';

/** Closes the books of a year and opens those of the next one. */
export function YearEndSection() {
  // With a date that begins with 2026 this gives '2025'. It stays text, as the field edits text.
  const lastYear = String(Number(useToday().slice(0, 4)) - 1);
  // Undefined until the field is edited, so until then the year follows the date. An emptied field
  // doesn't bring the default back, since '' isn't undefined.
  const [year = lastYear, setYear] = useState<string>();
  const [isAsking, setAsking] = useState(false);
  const [result, setResult] = useState<YearCloseResult>();
  // Compares text, which orders four-digit years as numbers would: '2026' > '2025' picks the
  // stronger warning. The button stays disabled for shorter input.
  const consequence =
    year > lastYear
      ? `${year} daha bitmedi: bugünün satış, tahsilat ve giderleri de girilemez olur.`
      : `${year} yılına artık belge ve hareket girilemez.`;
  return (
    <>
      <SectionTitle>Dönem sonu kapanış ve açılış</SectionTitle>
      <Panel>
        <Muted>
          Yılın gelir tablosu hesapları (6 ve 7) 690 üzerinden dönem net kârı/zararı hesabına (590/591)
          aktarılır, bilanço hesapları 31 Aralık tarihli kapanış fişiyle kapatılır ve ertesi yılın açılış fişi
          kesilir. Önce yılın tüm kayıtlarını muhasebeleştirin.
        </Muted>
        <DigitsField label="Yıl" maxDigits={4} value={year} onChange={setYear} />
        <Button
          label="Yılı kapat"
          variant="secondary"
          disabled={year.length !== 4}
          onPress={() => setAsking(true)}
        />
      </Panel>
      {result && <Result {...result} />}
      <ConfirmAction
        visible={isAsking}
        title={`${year} yılı kapatılsın mı?`}
        description={`Kapanış ve açılış fişleri kesinleşmiş olarak kesilir. Geri almak için bu fişleri iptal etmeniz gerekir. ${consequence}`}
        confirmLabel="Yılı kapat"
        action={() => accountingApi.closeYear(Number(year))}
        fallback="Dönem kapatılamadı."
        onClose={() => setAsking(false)}
        onDone={setResult}
      />
    </>
  );
}

/**
 * The sign picks the word and is then dropped: -1500 reads as a loss of 1500. Zero counts as a
 * profit.
 */
function Result({ netProfit, entries }: YearCloseResult) {
  const router = useRouter();
  const profit = Number(netProfit);
  return (
    <>
      <Notice tone="success">
        {`Dönem net ${profit < 0 ? 'zararı' : 'kârı'}: ${money(Math.abs(profit))}`}
      </Notice>
      {entries.map(({ id, entryNumber, description }) => (
        <LinkRow
          key={id}
          title={entryNumber}
          subtitle={description}
          onPress={() => router.push(`/accounting/entries/${id}`)}
        />
      ))}
    </>
  );
}
