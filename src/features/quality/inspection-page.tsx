/*
 * Shows an inspection for reading, with no form and no way to change it. Head, facts and verdicts
 * are the pieces that the form uses too, but here the verdict is the stored `passed` and isn't
 * worked out again from the measured value. The criteria are left out with their title when there
 * are none.
 */
import { View } from '@/design-system';
import { KeyValues, Muted, Panel, qty, RecordScreen, SectionTitle } from '@/ui';
import { headOf, InspectionFacts, Verdict } from './inspection-facts';
import type { Inspection } from './quality-api';

/** An inspection that is decided, or that somebody else decides. */
export function InspectionPage({ inspection }: { inspection: Inspection }) {
  // The transfer row gets a text only with a transfer number: `TRF1` and `MAGAZA` read "TRF1 →
  // MAGAZA". Without a number the value stays empty.
  const { results, acceptedQuantity, rejectedQuantity, transferNumber, quarantineWarehouseName } = inspection;
  const { inspectorName, note } = inspection;
  return (
    <RecordScreen {...headOf(inspection)}>
      <InspectionFacts inspection={inspection} />
      {results.length > 0 && (
        <>
          <SectionTitle>Kriterler</SectionTitle>
          <Panel>
            {results.map((result, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the criteria of an inspection never change
              <View key={index}>
                <Verdict criterion={result} passed={result.passed} />
                {result.value && <Muted>{`Ölçülen: ${qty(result.value)} ${result.unit ?? ''}`.trim()}</Muted>}
              </View>
            ))}
          </Panel>
        </>
      )}
      <SectionTitle>Karar</SectionTitle>
      <Panel>
        <KeyValues
          values={{
            Kabul: qty(acceptedQuantity),
            Red: qty(rejectedQuantity),
            'Karantina transferi': transferNumber && `${transferNumber} → ${quarantineWarehouseName ?? ''}`,
            'Karar veren': inspectorName,
          }}
        />
        {note ? <Muted>{note}</Muted> : null}
      </Panel>
    </RecordScreen>
  );
}
