/*
 * Lists employees page by page with search, a status filter and a department filter kept in a
 * sheet. These three values feed one paginated query, so changing any of them changes what is
 * asked for. A second state value decides which sheet is open: the department filter or the form
 * for a new employee. Tapping a card and saving a new employee both end in the same navigation to
 * the employee's page.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import type { EmployeeStatus } from '@/domain';
import { EmployeeSheet } from '@/features/personnel/employee-sheet';
import { EmployeeStatusBadge } from '@/features/personnel/employee-status-badge';
import { type EmployeeSummary, personnelApi } from '@/features/personnel/personnel-api';
import {
  Button,
  ButtonRow,
  date,
  FilterChips,
  FilterPicker,
  FilterSheet,
  FiltersButton,
  joinTexts,
  money,
  PagedList,
  RecordCard,
} from '@/ui';

/**
 * The `Record` type makes a newly added employee status fail type checking until it has a chip
 * label here.
 */
const STATUSES: Record<EmployeeStatus, string> = { ACTIVE: 'Çalışanlar', LEFT: 'Ayrılanlar' };

type Filters = { department?: string };

export default function PersonnelScreen() {
  const router = useRouter();
  const mayManage = usePermissions().can(Permission.PERSONNEL_MANAGE);
  // Opens on current employees; null stands for no status filter and becomes `undefined` in the
  // query.
  const [status, setStatus] = useState<EmployeeStatus | null>('ACTIVE');
  const [search, setSearch] = useState('');
  const [filters, setFilters] = useState<Filters>({});
  // Names the open sheet, so at most one is mounted, and each starts afresh when opened again.
  const [open, setOpen] = useState<'filters' | 'new' | null>(null);
  const close = () => setOpen(null);
  // Besides narrowing the query, a set department is what marks the list as filtered; status and
  // search do not count towards that.
  const { department } = filters;
  const employees = usePaginatedQuery(
    personnelApi.list({ department, status: status ?? undefined, search: search || undefined }),
  );
  // Asks for nothing but an `id`, which lets it take a list row as well as what the sheet passes
  // to `onSaved`.
  const openEmployee = ({ id }: { id: string }) => router.push(`/personnel/${id}`);

  return (
    <PagedList
      query={employees}
      search={{
        label: 'Ara',
        placeholder: 'Ad, sicil no veya pozisyon',
        value: search,
        onSearch: setSearch,
        action: <FiltersButton filters={filters} onPress={() => setOpen('filters')} />,
      }}
      header={
        <>
          <FilterChips label="Durum" labels={STATUSES} value={status} onChange={setStatus} allLast />
          <ButtonRow>
            <Button
              label="Avans ve prim"
              variant="secondary"
              onPress={() => router.push('/personnel/transactions')}
            />
            <Button label="Zimmetler" variant="secondary" onPress={() => router.push('/personnel/assets')} />
          </ButtonRow>
        </>
      }
      filtered={department !== undefined}
      empty={{ title: 'Çalışan yok' }}
      footer={mayManage && <Button label="Yeni çalışan" onPress={() => setOpen('new')} />}
      sheet={
        <>
          {open === 'filters' && <DepartmentFilter filters={filters} onApply={setFilters} onClose={close} />}
          {open === 'new' && <EmployeeSheet employee={null} onClose={close} onSaved={openEmployee} />}
        </>
      }
      testID="employees"
    >
      {(employee) => <EmployeeCard employee={employee} onPress={() => openEmployee(employee)} />}
    </PagedList>
  );
}

type DepartmentFilterProps = {
  filters: Filters;
  onApply: (filters: Filters) => void;
  onClose: () => void;
};

/**
 * Mounted while the sheet is open, so this component asks for the department names at that point
 * and not when the list first shows. Until they arrive `options` is undefined, and the picker also
 * gets the query itself as `source`. Clearing applies an empty object, which drops the department.
 */
function DepartmentFilter({ filters, onApply, onClose }: DepartmentFilterProps) {
  const departments = useQuery(personnelApi.departments());
  return (
    <FilterSheet filters={filters} onApply={onApply} onClear={() => onApply({})} onClose={onClose}>
      {(field) => (
        <FilterPicker
          label="Departman"
          source={departments}
          options={departments.data?.map((name) => ({ value: name, label: name }))}
          {...field('department')}
        />
      )}
    </FilterSheet>
  );
}

type EmployeeCardProps = { employee: EmployeeSummary; onPress: () => void };

function EmployeeCard({ employee, onPress }: EmployeeCardProps) {
  const { fullName, employeeNo, title, department, status, startDate, seniorityYears } = employee;
  // The balance goes through `Number` before the truth test because a text such as "0.00" is
  // truthy by itself: it becomes 0 and the advance is left out, while "1500" becomes 1500 and is
  // shown. An asset count of 0 is left out too.
  const { advanceBalance, activeAssetCount } = employee;
  return (
    <RecordCard
      title={joinTexts(fullName, employeeNo)}
      badge={<EmployeeStatusBadge status={status} />}
      lines={[
        joinTexts(title ?? '—', department ?? '—'),
        joinTexts(
          `${date(startDate)} (${seniorityYears} yıl)`,
          Boolean(Number(advanceBalance)) && `avans ${money(advanceBalance)}`,
          activeAssetCount > 0 && `${activeAssetCount} zimmet`,
        ),
      ]}
      onPress={onPress}
    />
  );
}
