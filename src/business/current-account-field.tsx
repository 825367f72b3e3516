import { type CurrentAccountListItem, finance } from '@/data';
import { money } from '@/ui';
import { SearchedField } from './searched-field';

export type CurrentAccountRef = Pick<CurrentAccountListItem, 'id' | 'name' | 'currency'>;

type CurrentAccountFieldProps = {
  label: string;
  value: Pick<CurrentAccountRef, 'name'> | null;
  onChange: (account: CurrentAccountRef) => void;
  required?: boolean;
  /** Offers only accounts in this currency. */
  currency?: string;
  error?: string | null;
};

/** Picks a customer or supplier. */
export const CurrentAccountField = ({
  label,
  value,
  onChange,
  required = true,
  currency,
  error,
}: CurrentAccountFieldProps) => (
  <SearchedField
    label={label}
    required={required}
    valueLabel={value?.name}
    placeholder="Cari seçin"
    accessibilityPlaceholder="seçilmedi"
    error={error}
    testID="current-account-field"
    searchLabel="Cari ara"
    searchPlaceholder="Ad, kod veya vergi no"
    find={(search) => finance.accounts(search, currency)}
    notFound="Eşleşen cari yok."
    none="Henüz cari yok. Cari Listesi ekranında “+ Yeni” ile ekleyin."
    textsOf={({ name, code, balance, currency }) => ({
      title: name,
      subtitle: `${code} · ${money(balance, currency)}`,
    })}
    onChoose={({ id, name, currency }) => onChange({ id, name, currency })}
  />
);
