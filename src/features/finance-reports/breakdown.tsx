import { KeyValue, longMonth, Panel, SectionTitle } from '@/ui';

type BreakdownProps = { title: string; rows: readonly (readonly [label: string, amount: string])[] };

/** What a figure is made up of; without any part it draws nothing. */
export function Breakdown({ title, rows }: BreakdownProps) {
  if (rows.length === 0) return null;
  return (
    <Panel>
      <SectionTitle>{title}</SectionTitle>
      {rows.map(([label, amount], index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two categories may have one name
        <KeyValue key={index} label={label} value={amount} />
      ))}
    </Panel>
  );
}

type MonthlyProps<Row> = { rows: readonly Row[]; children: (row: Row) => string };

/** The months of a period that has more than one. */
export function Monthly<Row extends { month: string }>({ rows, children }: MonthlyProps<Row>) {
  if (rows.length < 2) return null;
  return (
    <Panel>
      <SectionTitle>Aylık</SectionTitle>
      {rows.map((row) => (
        <KeyValue key={row.month} label={longMonth(row.month)} value={children(row)} emphasize />
      ))}
    </Panel>
  );
}
