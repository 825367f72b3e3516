/*
 * Has the journal or the ledger of one month made as an XML file, then shares it and shows a
 * summary. Both buttons go through exportBook, which fetches the file, stores it for the summary
 * and only then opens the share dialog. A failure to make the file appears as a notice on the
 * screen, while a failure to share it is reported by showError.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { shareFile } from '@/devices/share';
import { accountingApi, type EDefterFile, type EDefterKind } from '@/features/accounting/accounting-api';
import { MonthField } from '@/features/accounting/month-field';
import { type Month, previousMonth } from '@/features/accounting/months';
import {
  Button,
  FieldRow,
  KeyValue,
  Muted,
  money,
  Notice,
  Panel,
  PickerField,
  Screen,
  SectionTitle,
  showError,
  useLocalAction,
  useToday,
} from '@/ui';

/** This year and the five before it. */
function recentYears(today: string) {
  // Relies on the day beginning with a four-digit year: "2025-03-01" gives "2025" down to "2020".
  const thisYear = Number(today.slice(0, 4));
  return Array.from({ length: 6 }, (_, ago) => String(thisYear - ago)).map((year) => ({
    value: year,
    label: year,
  }));
}

export default function EDefterScreen() {
  const navigation = useNavigation();
  const today = useToday();
  // Follows today until the first choice, which then fixes both year and month.
  const [period = previousMonth(today), setPeriod] = useState<Month>();
  const [file, setFile] = useState<EDefterFile>();
  const { busy, error, run } = useLocalAction();

  // The kind is also the name of the running action, so the pressed button can show its progress
  // while both are disabled.
  const exportBook = async (kind: EDefterKind) => {
    // Asks for a fresh answer, as entries may have changed since the same month was last exported.
    const made = await run(kind, () => accountingApi.eDefter({ ...period, kind }).fetch({ fresh: true }), {
      fallback: 'e-Defter hazırlanamadı.',
    });
    // Nothing was made, so the summary of an earlier export stays as it is.
    if (!made) return;
    // Stored before the check for focus, so the summary is there for a user who comes back to this
    // screen, even though nothing was shared.
    setFile(made);
    // A big month takes its time, and who has left by then expects no file.
    if (!navigation.isFocused()) return;
    await shareFile(made.fileName, made.xml).catch(() => showError('Dosya paylaşılamadı.'));
  };

  return (
    <Screen testID="e-defter">
      <Muted>
        Seçilen ayın kesinleşmiş yevmiye fişlerinden GİB e-Defter biçiminde (XBRL-GL) yevmiye ve büyük defter
        (kebir) dosyası üretilir. Dosyayı GİB e-Defter uygulamasında veya entegratörünüzde “Defter Kontrol”
        ile doğrulayıp mali mühür/e-imza ile imzalayarak berat alın.
      </Muted>
      <FieldRow>
        <PickerField
          label="Yıl"
          options={recentYears(today)}
          value={period.year}
          onChange={(year) => setPeriod({ ...period, year })}
        />
        <MonthField value={period.month} onChange={(month) => setPeriod({ ...period, month })} />
      </FieldRow>
      <Button
        label="Yevmiye defteri (XML)"
        loading={busy === 'YEVMIYE'}
        disabled={busy !== null}
        onPress={() => exportBook('YEVMIYE')}
      />
      <Button
        label="Büyük defter (XML)"
        variant="secondary"
        loading={busy === 'KEBIR'}
        disabled={busy !== null}
        onPress={() => exportBook('KEBIR')}
      />
      {error && <Notice tone="error">{error}</Notice>}
      {file && <ExportedFile {...file} />}
    </Screen>
  );
}

/**
 * Receives the whole file object by spread but leaves the xml aside. The warnings belong to a file
 * that was made: they don't stop it from being shared.
 */
const ExportedFile = ({
  fileName,
  entryCount,
  lineCount,
  totalDebit,
  totalCredit,
  warnings,
}: EDefterFile) => (
  <>
    <SectionTitle>{fileName}</SectionTitle>
    <Panel>
      <KeyValue label="Yevmiye maddesi" value={String(entryCount)} />
      <KeyValue label="Satır" value={String(lineCount)} />
      <KeyValue label="Borç / Alacak" value={`${money(totalDebit)} / ${money(totalCredit)}`} emphasize />
    </Panel>
    {warnings.map((warning) => (
      <Notice key={warning} tone="warning">
        {warning}
      </Notice>
    ))}
  </>
);
