/*
 * Lets the user choose a period and the kinds of records to bring over, asks the service to turn
 * them into entries, and reports the outcome. The choices live in state, while useLocalAction
 * holds the busy state and the error of the request. An answer is kept together with its period,
 * which the link to the new entries then uses.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { ACCOUNTING_SOURCE_LABELS, ACCOUNTING_SOURCES, type AccountingSource } from '@/domain';
import {
  Button,
  LinkRow,
  Muted,
  Notice,
  Panel,
  PeriodChips,
  type PeriodPreset,
  SectionTitle,
  Toggle,
  useLocalAction,
  usePeriod,
} from '@/ui';
import { accountingApi, type IntegrationResult } from './accounting-api';

/** Turns what a period has brought elsewhere in the company into journal entries. */
export function IntegrationSection() {
  const { range, chips } = usePeriod('this-month', 'whole');
  // All sources are on at first. With none left the button is disabled, so no request goes out
  // with an empty list.
  const [sources, setSources] = useState<readonly AccountingSource[]>(ACCOUNTING_SOURCES);
  const [result, setResult] = useState<ResultProps>();
  const { busy, error, run } = useLocalAction();

  const integrate = async () => {
    // Cleared before the request, or the last run's success would still stand there beside a new
    // error.
    setResult(undefined);
    const answer = await run(
      'integrate',
      () => accountingApi.integrate({ ...range, sources: [...sources] }),
      {
        fallback: 'Muhasebeleştirme yapılamadı.',
      },
    );
    // Without an answer no result is set, and the error stands alone. The period and the range
    // sent both come from the render in which the button was pressed, so a chip tapped while the
    // request runs changes neither.
    setResult(answer && { ...answer, period: chips.value });
  };

  // A toggle first takes its source out of the list and adds it at the end if it was switched on,
  // so no source can be in it twice. It works from the latest state, not from the rendered list.
  return (
    <>
      <SectionTitle>Ön muhasebe kayıtlarını yevmiyeye aktar</SectionTitle>
      <Muted>
        Seçilen dönemdeki kesinleşmiş faturalar, irsaliyeler, kasa/banka hareketleri ve çek/senet işlemleri
        kesinleşmiş yevmiye fişine dönüştürülür. Daha önce aktarılan kayıt atlanır; iptal edilen belge için
        ters fiş kesilir.
      </Muted>
      <PeriodChips {...chips} />
      <Panel>
        {ACCOUNTING_SOURCES.map((source) => (
          <Toggle
            key={source}
            label={ACCOUNTING_SOURCE_LABELS[source]}
            value={sources.includes(source)}
            onChange={(isOn) =>
              setSources((last) => [...last.filter((other) => other !== source), ...(isOn ? [source] : [])])
            }
          />
        ))}
      </Panel>
      <Button
        label="Muhasebeleştir"
        loading={busy !== null}
        disabled={sources.length === 0}
        onPress={integrate}
      />
      {error && <Notice tone="error">{error}</Notice>}
      {result && <Result {...result} />}
    </>
  );
}

/** The period is the one that was integrated, whatever has been chosen since. */
type ResultProps = IntegrationResult & { period: PeriodPreset };

/**
 * Errors belong to single records and can appear together with created entries. The link needs at
 * least one created entry, and it passes the period as a preset, not as dates.
 */
function Result({ created, skipped, errors, period }: ResultProps) {
  const router = useRouter();
  return (
    <>
      <Notice tone="success">
        {`${created} fiş oluşturuldu, ${skipped} kayıt atlandı (daha önce aktarılmış).`}
      </Notice>
      {created > 0 && (
        <LinkRow
          title="Fişleri gör"
          onPress={() =>
            router.push({ pathname: '/accounting/entries', params: { origin: 'INTEGRATION', period } })
          }
        />
      )}
      {errors.map(({ reference, message }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a record may fail twice, and the list never changes
        <Notice key={index} tone="error">{`${reference}: ${message}`}</Notice>
      ))}
    </>
  );
}
