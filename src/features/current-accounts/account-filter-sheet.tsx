/*
 * Shows the sheet in which the account list is ordered and filtered. The two travel separately: a
 * change of order goes straight to `onSort` as a complete new `AccountSort`, while the filters are
 * bound through the `field` function that `FilterSheet` hands to its child. The groups, tags and
 * branches to choose from are read by hooks on rendering.
 */
import { toOptions, useAccountGroups, useAccountTags, useBranches } from '@/data';
import { CURRENT_ACCOUNT_TYPE_LABELS, type CurrentAccountType } from '@/domain';
import {
  Chip,
  ChoiceChips,
  FilterChips,
  FilterPicker,
  FilterSheet,
  type FilterSheetProps,
  SectionTitle,
  Toggle,
} from '@/ui';

/**
 * A filter that is not set is left out, so an empty object is a valid value. `riskStatus` has a
 * single value, which makes its chip a choice between RISKY and no filter.
 */
export type AccountFilters = {
  type?: CurrentAccountType;
  riskStatus?: 'RISKY';
  balanceDirection?: 'DEBIT' | 'CREDIT';
  hasBalance?: boolean;
  groupId?: string;
  tagId?: string;
  branchId?: string;
};

export type AccountSort = { sortBy: 'name' | 'code' | 'balance'; sortDir: 'asc' | 'desc' };

type AccountFilterSheetProps = Omit<FilterSheetProps<AccountFilters>, 'children'> & {
  sort: AccountSort;
  /** The order changes at once, behind the open sheet. */
  onSort: (sort: AccountSort) => void;
};

export function AccountFilterSheet({ sort, onSort, ...sheet }: AccountFilterSheetProps) {
  // A picker is hidden only when its options are known to be empty. With undefined options
  // `?.length !== 0` compares undefined with 0 and is true, so the picker stays.
  const groups = toOptions(useAccountGroups().data, nameOf);
  const tags = toOptions(useAccountTags().data, nameOf);
  const branches = toOptions(useBranches().data, nameOf);
  // The chip names the present direction and a press sends the other one: at 'asc' it reads "Artan
  // ↑" and sends 'desc', with `sortBy` carried over by the spread.
  const isAscending = sort.sortDir === 'asc';

  return (
    <FilterSheet title="Gelişmiş Filtreler" clearLabel="Filtreleri Temizle" {...sheet}>
      {(field) => (
        <>
          <SectionTitle
            action={
              <Chip
                label={isAscending ? 'Artan ↑' : 'Azalan ↓'}
                selected={false}
                onPress={() => onSort({ ...sort, sortDir: isAscending ? 'desc' : 'asc' })}
              />
            }
          >
            Sıralama
          </SectionTitle>
          <ChoiceChips
            label="Sıralama"
            labels={{ name: 'Ad', code: 'Kod', balance: 'Bakiye' }}
            value={sort.sortBy}
            onChange={(sortBy) => onSort({ ...sort, sortBy })}
          />
          <SectionTitle>Cari Tipi (Rol)</SectionTitle>
          <FilterChips label="Cari Tipi (Rol)" labels={CURRENT_ACCOUNT_TYPE_LABELS} {...field('type')} />
          <SectionTitle>Risk Durumu</SectionTitle>
          <FilterChips label="Risk Durumu" labels={{ RISKY: 'Riskli' }} {...field('riskStatus')} />
          <SectionTitle>Bakiye Yönü</SectionTitle>
          <FilterChips
            label="Bakiye Yönü"
            labels={{ DEBIT: 'Borçlu', CREDIT: 'Alacaklı' }}
            {...field('balanceDirection')}
          />
          <Toggle label="Yalnızca bakiyesi olanlar" {...field('hasBalance')} />
          {groups?.length !== 0 && <FilterPicker label="Grup" options={groups} {...field('groupId')} />}
          {tags?.length !== 0 && <FilterPicker label="Etiket" options={tags} {...field('tagId')} />}
          {branches?.length !== 0 && <FilterPicker label="Şube" options={branches} {...field('branchId')} />}
        </>
      )}
    </FilterSheet>
  );
}

/**
 * Declared below the component that uses it, which works because it is read on rendering, after
 * the module has been evaluated.
 */
const nameOf = ({ name }: { name: string }) => name;
