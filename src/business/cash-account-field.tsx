import { type CashAccount, finance, useQuery } from '@/data';
import { money, PickerField, RefreshError } from '@/ui';

/** Where the company's first tills and bank accounts come from, and further ones. */
export const ADD_CASH_ACCOUNTS = 'Kasa ve banka hesapları Menü › Kurulum sihirbazı’nda eklenir.';

type CashAccountFieldProps = {
  label: string;
  value: string | null;
  onChange: (id: string, account: CashAccount) => void;
  error?: string | null;
  /** Narrows the choice down further than to the active accounts. */
  filter?: (account: CashAccount) => boolean;
};

/** Picks one of the company's cash boxes and bank accounts. */
export function CashAccountField({ label, value, onChange, error, filter }: CashAccountFieldProps) {
  const summary = useQuery(finance.cash.summary());
  const accounts = (summary.data?.accounts ?? []).filter(
    (account) => account.isActive && (filter?.(account) ?? true),
  );

  if (!summary.data && summary.error) {
    return <RefreshError message={summary.error} onRetry={summary.refresh} />;
  }
  return (
    <PickerField
      label={label}
      required
      value={value}
      placeholder={summary.loading ? 'Yükleniyor…' : 'Hesap seçin'}
      options={summary.data && accounts.map(toOption)}
      empty={`Uygun hesap yok. ${ADD_CASH_ACCOUNTS}`}
      onChange={(id) => {
        const account = accounts.find((offered) => offered.id === id);
        if (account) onChange(id, account);
      }}
      error={error}
    />
  );
}

const toOption = ({ id, name, kind, balance, currency }: CashAccount) => ({
  value: id,
  label: `${name} (${kind === 'BANK' ? 'Banka' : 'Kasa'})`,
  description: money(balance, currency),
});
