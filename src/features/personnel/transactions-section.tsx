/*
 * Lists an employee's transactions with the balance of advances, and lets a user with
 * PERSONNEL_MANAGE add or remove them. Everything shown comes from the employee prop and no copy
 * is kept here, so a change appears once the parent passes a fresh employee. Adding goes through a
 * form sheet that is mounted only while it is open, so each opening starts from new initial
 * values.
 */
import { useState } from 'react';
import { Permission, usePermissions } from '@/data';
import {
  createEmployeeTransactionRequestSchema,
  EMPLOYEE_TRANSACTION_TYPE_LABELS,
  type EmployeeTransactionType,
} from '@/domain';
import {
  AmountField,
  DateField,
  date,
  FormSheet,
  joinTexts,
  Muted,
  money,
  PickerField,
  RecordCard,
  SectionTitle,
  TextButton,
  TextField,
  useAction,
  useForm,
  useToday,
} from '@/ui';
import { type EmployeeDetail, personnelApi } from './personnel-api';

/** Money between the company and an employee, besides the wage. */
export function TransactionsSection({ employee }: { employee: EmployeeDetail }) {
  const { id: employeeId, advanceBalance, transactions } = employee;
  const mayManage = usePermissions().can(Permission.PERSONNEL_MANAGE);
  const { run, busy } = useAction();
  const [isAdding, setAdding] = useState(false);
  // The id is part of the action's name, so that only the card being removed looks busy: for id
  // "a7" both this name and the card's check are "remove a7".
  const remove = (id: string) => run(`remove ${id}`, () => personnelApi.deleteTransaction(id));

  return (
    <>
      <SectionTitle action={mayManage && <TextButton label="Ekle" onPress={() => setAdding(true)} />}>
        {`Avans / prim · bakiye ${money(advanceBalance)}`}
      </SectionTitle>
      {transactions.length === 0 && <Muted>Hareket yok.</Muted>}
      {transactions.map(({ id, type, amount, date: day, description, isSettled }) => (
        <RecordCard
          key={id}
          title={EMPLOYEE_TRANSACTION_TYPE_LABELS[type]}
          amount={money(amount)}
          lines={[joinTexts(date(day), description), isSettled && 'Bordrosu onaylandı; silinemez.']}
          small
          actions={[
            mayManage &&
              !isSettled && {
                label: 'Hareketi sil',
                destructive: true,
                busy: busy === `remove ${id}`,
                onPress: () => remove(id),
              },
          ]}
        />
      ))}
      {isAdding && <TransactionSheet employeeId={employeeId} onClose={() => setAdding(false)} />}
    </>
  );
}

type SheetProps = { employeeId: string; onClose: () => void };

function TransactionSheet({ employeeId, onClose }: SheetProps) {
  // The amount starts empty, which keeps saving off until something is typed. The date starts at
  // today, and the type at an advance.
  const form = useForm({
    initialValues: {
      type: 'ADVANCE' as EmployeeTransactionType,
      amount: '',
      date: useToday(),
      description: '',
    },
    schema: createEmployeeTransactionRequestSchema,
    submit: (transaction) => personnelApi.addTransaction(employeeId, transaction),
    // The message is built from the type and amount of the transaction, not from the server's
    // answer, which is ignored.
    success: (_, { type, amount }) =>
      joinTexts(`${EMPLOYEE_TRANSACTION_TYPE_LABELS[type]} kaydedildi`, money(amount)),
  });
  return (
    <FormSheet
      title="Avans / prim / kesinti"
      form={form}
      canSave={form.values.amount !== ''}
      onClose={onClose}
    >
      <PickerField label="Tür" labels={EMPLOYEE_TRANSACTION_TYPE_LABELS} {...form.field('type')} />
      <AmountField label="Tutar" required {...form.field('amount')} />
      <DateField label="Tarih" required {...form.field('date')} />
      <TextField label="Açıklama" maxLength={500} {...form.field('description')} />
    </FormSheet>
  );
}
