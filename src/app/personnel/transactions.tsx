/*
 * Lists employee transactions page by page, optionally narrowed to one type. The chosen type is
 * part of the query, so a new choice asks for another list. Nothing is added here: a note points
 * to the employee card for that, and tapping a row opens the card of the employee it belongs to.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { usePaginatedQuery } from '@/data';
import { EMPLOYEE_TRANSACTION_TYPE_LABELS, type EmployeeTransactionType } from '@/domain';
import { personnelApi } from '@/features/personnel/personnel-api';
import { date, FilterChips, joinTexts, Muted, money, PagedList, RecordCard } from '@/ui';

export default function PersonnelTransactionsScreen() {
  const router = useRouter();
  // Null means no type filter and is turned into `undefined` for the query. The chips and the row
  // texts share one label map, so a type reads the same in both.
  const [type, setType] = useState<EmployeeTransactionType | null>(null);
  const transactions = usePaginatedQuery(personnelApi.transactions({ type: type ?? undefined }));
  return (
    <PagedList
      query={transactions}
      header={
        <>
          <FilterChips
            label="Tür"
            labels={EMPLOYEE_TRANSACTION_TYPE_LABELS}
            value={type}
            onChange={setType}
          />
          <Muted>Yeni hareket çalışan kartından eklenir.</Muted>
        </>
      }
      empty={{ title: 'Hareket yok' }}
      testID="employee-transactions"
    >
      {(transaction) => (
        <RecordCard
          title={transaction.employee.fullName}
          amount={money(transaction.amount)}
          lines={[
            joinTexts(
              date(transaction.date),
              EMPLOYEE_TRANSACTION_TYPE_LABELS[transaction.type],
              transaction.description,
            ),
          ]}
          onPress={() => router.push(`/personnel/${transaction.employee.id}`)}
        />
      )}
    </PagedList>
  );
}
