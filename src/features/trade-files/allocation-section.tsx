/*
 * Shows what a trade file's costs do to each goods line: the cost added to it, then its unit cost
 * before and after. The figures come from the service's allocation query, and nothing is computed
 * here. An empty answer becomes a hint to link an invoice and add costs.
 */
import { useQuery } from '@/data';
import { formatNumber, joinSentences, Muted, money, Panel, QueryView, qty, ReportRow } from '@/ui';
import { tradeFiles } from './trade-files-api';

/** What the costs add to each of the goods. */
export function AllocationSection({ fileId }: { fileId: string }) {
  // Unit costs arrive as decimal strings and are shown as bare numbers, while the added cost goes
  // through money.
  const unitCost = (cost: string) => formatNumber(Number(cost));
  return (
    <QueryView query={useQuery(tradeFiles.allocation(fileId))}>
      {(rows) =>
        rows.length === 0 ? (
          <Muted>Stoklu ürün içeren alış faturası bağlayın ve masraf ekleyin.</Muted>
        ) : (
          <Panel>
            {rows.map((row) => (
              <ReportRow
                key={row.documentLineId}
                title={joinSentences(row.productCode, row.description)}
                subtitle={qty(row.quantity, row.unitCode)}
                values={[
                  [
                    `+${money(row.addedCost)}`,
                    `${unitCost(row.baseUnitCost)} → ${unitCost(row.landedUnitCost)}`,
                  ],
                ]}
              />
            ))}
          </Panel>
        )
      }
    </QueryView>
  );
}
