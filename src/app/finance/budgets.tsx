/*
 * Shows a budget against its report and switches to a form for a new budget or for editing the
 * shown one. One mode state picks which of the three views is rendered, and the chosen id selects
 * the budget that the report query and the edit form use. The forms hand control back by their
 * onClose, which returns to the report.
 */
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { BudgetForm } from '@/features/budgets/budget-form';
import { BudgetReport } from '@/features/budgets/budget-report';
import { type Budget, budgets } from '@/features/budgets/budgets-api';
import { NewBudgetForm } from '@/features/budgets/new-budget-form';
import { Button, ButtonRow, PickerField, pullToRefresh, QueryScreen, QueryView, Screen } from '@/ui';

export default function BudgetsScreen() {
  const { can } = usePermissions();
  const [mode, setMode] = useState<'report' | 'new' | 'edit'>('report');
  const [chosenId, setChosenId] = useState<string>();
  const list = useQuery(budgets.list());
  // Falls back to the first budget when none is chosen or the chosen id isn't in the list, as may
  // be for a budget just created until the list holds it. Undefined for an empty or unloaded list.
  const budget = list.data?.find(({ id }) => id === chosenId) ?? list.data?.[0];
  const report = useQuery(budget ? budgets.report(budget.id) : null);
  const backToReport = () => setMode('report');

  if (mode === 'new') {
    return (
      <NewBudgetForm
        existing={list.data ?? []}
        onClose={(created) => {
          // A form closed without a created budget leaves the earlier choice.
          if (created) setChosenId(created.id);
          backToReport();
        }}
      />
    );
  }
  // Without a budget the edit mode falls through to the report view.
  if (mode === 'edit' && budget) return <EditBudget budget={budget} onClose={backToReport} />;
  return (
    <Screen
      {...pullToRefresh(list, report)}
      footer={
        can(Permission.CASH_MANAGE) && (
          <ButtonRow>
            <Button label="Yeni bütçe" variant="secondary" onPress={() => setMode('new')} />
            {budget && <Button label="Düzenle" variant="secondary" onPress={() => setMode('edit')} />}
          </ButtonRow>
        )
      }
      testID="budgets"
    >
      <QueryView
        query={list}
        empty={{ title: 'Bütçe yok', description: 'Geçen yılın gerçekleşeninden bütçe oluşturun.' }}
      >
        {(all) =>
          budget && (
            <>
              <PickerField
                label="Bütçe"
                options={all.map(({ id, year, name }) => ({ value: id, label: `${year} · ${name}` }))}
                value={budget.id}
                onChange={(id) => setChosenId(id ?? undefined)}
              />
              <QueryView query={report}>
                {(answer) => <BudgetReport budget={budget} report={answer} />}
              </QueryView>
            </>
          )
        }
      </QueryView>
    </Screen>
  );
}

function EditBudget({ budget, onClose }: { budget: Budget; onClose: () => void }) {
  // Loaded when editing starts, since this component mounts then; the form renders once the
  // definitions are there.
  const lines = useQuery(budgets.lines());
  return (
    <QueryScreen
      query={lines}
      ownScreen={false}
      footer={<Button label="Vazgeç" variant="secondary" onPress={onClose} />}
    >
      {(definitions) => <BudgetForm budget={budget} lines={definitions} onClose={onClose} />}
    </QueryScreen>
  );
}
