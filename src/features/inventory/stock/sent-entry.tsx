import { KeyValue, Notice, Panel, qty } from '@/ui';
import type { SentLine } from './use-sent-entry';

/** Stands in place of a form's fields while nobody knows whether the service has booked them. */
export function SentEntry({ lines }: { lines: readonly SentLine[] }) {
  return (
    <>
      <Notice tone="warning">
        Sonuç belli olana kadar bu kayıt değiştirilemez. Yeniden kaydedin: ikinci kez oluşmaz.
      </Notice>
      <Panel>
        {lines.map(({ key, productName, quantity }) => (
          <KeyValue key={key} label={productName} value={qty(quantity)} />
        ))}
      </Panel>
    </>
  );
}
