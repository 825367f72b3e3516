/*
 * Renders a searchable picker for a customer or supplier and reports the chosen one as an id, a
 * name and a currency. Searches go to `finance.accounts` with the optional currency, and a user
 * who may open the new-account page can also add an account in a sheet. The field doesn't store
 * the choice itself: the parent keeps what `onChange` reports and passes it back as `value`.
 */
import { type CurrentAccountListItem, finance } from '@/data';
import { useCanOpen } from '@/shell/screens/can-open';
import { money } from '@/ui';
import { NewAccountSheet, type NewAccountType } from './new-account';
import { SearchedField } from './searched-field';

export type CurrentAccountRef = Pick<CurrentAccountListItem, 'id' | 'name' | 'currency'>;

type CurrentAccountFieldProps = {
  label: string;
  /**
   * The name is all that the field shows, so a form can fill it without knowing the account's id
   * or currency.
   */
  value: Pick<CurrentAccountRef, 'name'> | null;
  onChange: (account: CurrentAccountRef) => void;
  required?: boolean;
  /** Offers only accounts in this currency. */
  currency?: string;
  error?: string | null;
  /** What an account is that is added right here. */
  newType?: NewAccountType;
};

/** Picks a customer or supplier, or adds one. */
export function CurrentAccountField({
  label,
  value,
  onChange,
  required = true,
  currency,
  error,
  newType = 'CUSTOMER',
}: CurrentAccountFieldProps) {
  const mayAdd = useCanOpen()('/current-accounts/new');
  return (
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
      none="Henüz cari yok."
      textsOf={({ name, code, balance, currency }) => ({
        title: name,
        subtitle: `${code} · ${money(balance, currency)}`,
      })}
      onChoose={({ id, name, currency }) => onChange({ id, name, currency })}
      adding={
        mayAdd
          ? {
              label: 'Yeni cari ekle',
              sheet: (name, onClose, onSaved) => (
                <NewAccountSheet {...{ type: newType, name, currency, onClose, onSaved }} />
              ),
            }
          : undefined
      }
    />
  );
}
