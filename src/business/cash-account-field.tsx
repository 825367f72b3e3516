import { type CashAccount, finance, useQuery } from '@/data';
import type { DecimalString } from '@/domain';
import { money, Notice, PickerField, RefreshError } from '@/ui';

/** Where the company's tills and bank accounts come from. */
export const ADD_CASH_ACCOUNTS = 'Kasa ve banka hesapları Kasa ve Banka ekranında “Hesap ekle” ile eklenir.';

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

type ShortTillProps = {
  accountId: string | null | undefined;
  taken: DecimalString | number | null | undefined;
};

/** Says of a till, before money is taken out of it, that there is less in it. A bank may lend what is missing. */
export function ShortTill({ accountId, taken }: ShortTillProps) {
  const { data } = useQuery(finance.cash.summary());
  const till = data?.accounts.find(({ id, kind }) => id === accountId && kind === 'CASH');
  if (!till || !(Number(taken) > 0 && Number(till.balance) < Number(taken))) return null;
  const { name, balance, currency } = till;
  const missing = money(Number(taken) - Number(balance), currency);
  return (
    <Notice tone="warning">{`${name} bakiyesi ${money(balance, currency)}. Bu tutarla ${missing} eksiye düşer.`}</Notice>
  );
}

const toOption = ({ id, name, kind, balance, currency }: CashAccount) => ({
  value: id,
  label: `${name} (${kind === 'BANK' ? 'Banka' : 'Kasa'})`,
  description: money(balance, currency),
});
