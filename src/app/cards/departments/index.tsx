/*
 * Lists the departments as an indented tree of cards and lets those with the right permission add,
 * edit and delete them. The full list is loaded once and narrowed on the screen, so the toggle for
 * inactive departments needs no new request. The shared CRUD screen drives the flow: it gets the
 * narrowed list to show, while the edit sheet gets the full one. Each card opens the department's
 * own page and carries a badge for its budget use.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { cards, type DepartmentCard, Permission, usePermissions, useQuery } from '@/data';
import { DepartmentSheet } from '@/features/cards/department-sheet';
import { CrudScreen, joinTexts, money, percent, RecordCard, StatusBadge, Toggle } from '@/ui';

export default function DepartmentsScreen() {
  const router = useRouter();
  const { canAny } = usePermissions();
  // Either permission is enough. This one flag governs adding, editing and deleting, so the three
  // stay in step.
  const mayManage = canAny([Permission.SETTINGS_UPDATE, Permission.PERSONNEL_MANAGE]);
  const [showInactive, setShowInactive] = useState(false);
  const departments = useQuery(cards.departments.list());
  // Stays undefined until the data arrives, so that loading is not mistaken for an empty list. The
  // sheet below is given departments.data instead, because it needs the inactive departments even
  // while they are hidden.
  const shown = departments.data?.filter(({ isActive }) => isActive || showInactive);

  return (
    <CrudScreen
      query={{ ...departments, data: shown }}
      header={
        <Toggle label="Pasif departmanları da göster" value={showInactive} onChange={setShowInactive} />
      }
      empty={{
        title: 'Departman yok',
        description: 'Satış, Muhasebe, Üretim gibi departmanları ekleyin.',
      }}
      addLabel={mayManage && 'Yeni departman'}
      canEdit={mayManage}
      deletion={({ id, name, path }) =>
        mayManage && {
          title: 'Departman silinsin mi?',
          description: `${path} silinecek. Çalışanı, alt departmanı, demirbaşı veya gideri varsa silinmez.`,
          // The conditions named in the description are not tested on this screen: just the id is
          // sent, and the fallback text is there for when the removal does not succeed.
          action: () => cards.departments.remove(id),
          success: `${name} silindi.`,
          fallback: 'Departman silinemedi.',
        }
      }
      sheet={(department, onClose) => (
        <DepartmentSheet department={department} all={departments.data ?? []} onClose={onClose} />
      )}
      testID="departments"
    >
      {(department, actions) => {
        // The expense line is dropped when monthExpenses is missing, and the budget is added to it
        // just when there is one. The depth sets the indent, so the list must already come in tree
        // order for children to sit under their parent.
        const { id, code, path, depth, managerName, monthExpenses, monthlyBudget } = department;
        return (
          <RecordCard
            title={`${code} · ${path}`}
            badge={<BudgetBadge department={department} />}
            lines={[
              joinTexts(
                managerName && `Yönetici ${managerName}`,
                `${department.employeeCount} çalışan`,
                `${department.fixedAssetCount} demirbaş`,
                department.costCenterCode,
              ),
              monthExpenses &&
                `Bu ay gider ${money(monthExpenses)}${monthlyBudget ? ` / bütçe ${money(monthlyBudget)}` : ''}`,
            ]}
            indent={depth}
            dimmed={!department.isActive}
            onPress={() => router.push(`/cards/departments/${id}`)}
            actions={actions}
          />
        );
      }}
    </CrudScreen>
  );
}

/**
 * An inactive department shows that it is inactive, whatever its budget use. The comparison with
 * undefined matters: a usage of 0 still gets a badge, while a department without a figure gets
 * none.
 */
function BudgetBadge({ department: { isActive, budgetUsage } }: { department: DepartmentCard }) {
  if (!isActive) return <StatusBadge label="Pasif" tone="neutral" />;
  if (budgetUsage === undefined) return null;
  // The limits themselves belong to the milder side: 85 is still success, 86 and 100 are warnings,
  // and 101 is an error.
  const tone = budgetUsage > 100 ? 'error' : budgetUsage > 85 ? 'warning' : 'success';
  return <StatusBadge label={percent(budgetUsage)} tone={tone} />;
}
