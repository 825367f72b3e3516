/*
 * Shows one department: this month's spending against its budget, the total of the listed months,
 * its master data, and sections for employees, fixed assets and monthly expenses. The route
 * component loads the record and hands it to the page, which passes the parts on to the sections,
 * so nothing below it loads data again. The rows of employees and assets lead to their own records
 * through the shared way-to helper. Money arrives as text and is turned into numbers just for sums
 * and comparisons.
 */
import { cards, type DepartmentDetail } from '@/data';
import { roundMoney } from '@/domain';
import { sum } from '@/lib';
import { useWayTo } from '@/shell/screens/can-open';
import {
  KeyValues,
  longMonth,
  Muted,
  money,
  Panel,
  percent,
  RecordRoute,
  RecordScreen,
  ReportRow,
  StatTile,
  StatTiles,
} from '@/ui';

export default function DepartmentScreen() {
  return (
    <RecordRoute read={cards.departments.get}>
      {(department) => <DepartmentPage department={department} />}
    </RecordRoute>
  );
}

/**
 * Without a monthly budget the first tile has no hint. A missing budgetUsage turns into NaN, which
 * is not above 100, so the tile keeps its normal tone; usage of exactly 100 keeps it as well.
 */
function DepartmentPage({ department }: { department: DepartmentDetail }) {
  const { code, path, managerName, costCenterCode, description, employees, fixedAssets } = department;
  const { currency, months, monthExpenses, monthlyBudget, budgetUsage } = department;
  // The texts must become numbers first, or adding them would join them. Rounding comes after the
  // sum because binary fractions drift: 0.1 + 0.2 gives 0.30000000000000004.
  const spent = roundMoney(sum(months.map(({ expenses }) => Number(expenses))));
  // The title is also the key of the section, so the count is part of that key: with three
  // employees it is "Çalışanlar (3)", and it changes when the number does.
  const employeesTitle = `Çalışanlar (${employees.length})`;
  const assetsTitle = `Demirbaşlar (${fixedAssets.length})`;
  return (
    <RecordScreen
      title={path}
      subtitle={code}
      sections={{
        [employeesTitle]: <Employees employees={employees} />,
        [assetsTitle]: <Assets assets={fixedAssets} currency={currency} />,
        'Aylık giderler': <Expenses department={department} />,
      }}
    >
      <StatTiles>
        <StatTile
          label="Bu ay gider"
          value={money(monthExpenses, currency)}
          hint={
            monthlyBudget
              ? `Bütçe ${money(monthlyBudget, currency)} · ${percent(budgetUsage ?? 0)}`
              : undefined
          }
          tone={Number(budgetUsage) > 100 ? 'error' : undefined}
        />
        <StatTile label="Son 12 ay" value={money(spent, currency)} />
      </StatTiles>
      <Panel>
        <KeyValues values={{ Kod: code, Yönetici: managerName, 'Masraf merkezi': costCenterCode }} />
        {description && <Muted>{description}</Muted>}
      </Panel>
    </RecordScreen>
  );
}

/**
 * People who are not ACTIVE stay in the list but are muted, so the count in the section title
 * agrees with the rows shown.
 */
function Employees({ employees }: Pick<DepartmentDetail, 'employees'>) {
  const wayTo = useWayTo();
  return (
    <Panel>
      {employees.length === 0 && <Muted>Bu departmanda çalışan yok.</Muted>}
      {employees.map(({ id, employeeNo, name, title, status }) => (
        <ReportRow
          key={id}
          title={`${employeeNo} ${name}`}
          subtitle={title ?? undefined}
          tone={status === 'ACTIVE' ? undefined : 'muted'}
          onPress={wayTo(`/personnel/${id}`)}
        />
      ))}
    </Panel>
  );
}

type AssetsProps = { assets: DepartmentDetail['fixedAssets']; currency: string | undefined };

/**
 * The amount is left out when an asset has no net book value. The check is on the text, so a value
 * of "0.00" still counts as present and is shown.
 */
function Assets({ assets, currency }: AssetsProps) {
  const wayTo = useWayTo();
  return (
    <Panel>
      {assets.length === 0 && <Muted>Zimmetli demirbaş yok.</Muted>}
      {assets.map(({ id, code, name, netBookValue }) => (
        <ReportRow
          key={id}
          title={`${code} ${name}`}
          amount={netBookValue ? ['Net değer', money(netBookValue, currency)] : undefined}
          onPress={wayTo(`/cards/fixed-assets/${id}`)}
        />
      ))}
    </Panel>
  );
}

/**
 * An empty month list is taken to mean that the user may not see expenses, not that nothing was
 * spent. Category rows follow the months and use their name as key, so names must differ within a
 * department.
 */
function Expenses({ department }: { department: DepartmentDetail }) {
  const { months, expenseCategories, monthlyBudget, currency } = department;
  // Both sides are compared as numbers, since as text "9500" would count as more than "10000".
  // Spending equal to the budget is not over it, and without a budget no month is marked.
  const isOverBudget = (expenses: string) => monthlyBudget && Number(expenses) > Number(monthlyBudget);
  return (
    <Panel>
      {months.length === 0 && <Muted>Gider görme yetkiniz yok.</Muted>}
      {months.map(({ month, expenses }) => (
        <ReportRow
          key={month}
          title={longMonth(month)}
          amount={['Gider', money(expenses, currency)]}
          tone={isOverBudget(expenses) ? 'error' : undefined}
        />
      ))}
      {expenseCategories.map(({ name, amount }) => (
        <ReportRow key={name} title={name} amount={['12 ay', money(amount, currency)]} tone="muted" />
      ))}
    </Panel>
  );
}
