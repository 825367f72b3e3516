/*
 * Shows an account's master data as label and value pairs in a panel, with its tags as badges
 * underneath when it has any.
 */
import { View } from '@/design-system';
import { CURRENT_ACCOUNT_KIND_LABELS, CURRENT_ACCOUNT_TYPE_LABELS } from '@/domain';
import { Badge, KeyValues, kitStyles, money, Panel } from '@/ui';
import type { CurrentAccount } from './accounts-api';

/** What is written on the account's card. */
export function OverviewSection({ account }: { account: CurrentAccount }) {
  const { currency, riskLimit, tags } = account;
  // The rows come out in the order written here, as Object.entries keeps the insertion order of
  // such keys.
  const values = {
    Tür: CURRENT_ACCOUNT_KIND_LABELS[account.kind],
    'Cari Tipi': CURRENT_ACCOUNT_TYPE_LABELS[account.type],
    'Yasal Unvan': account.legalName,
    'Vergi No / T.C. Kimlik No': account.taxIdentifier,
    'Vergi Dairesi': account.taxOffice,
    'Cari Grubu': account.groupName,
    Şube: account.branchName,
    'Satış Temsilcisi': account.salesRepName,
    'Ödeme Vadesi': account.paymentTermName,
    'Para Birimi': currency,
    'Risk Limiti': money(riskLimit, currency),
    Telefon: account.phone,
    'E-posta': account.email,
    'Web Sitesi': account.website,
    IBAN: account.iban,
  };
  // The dash replaces each falsy value, so an empty string gets one just as a missing field does,
  // and no row is dropped from the card.
  return (
    <Panel>
      <KeyValues
        values={Object.fromEntries(Object.entries(values).map(([label, value]) => [label, value || '—']))}
      />
      {tags.length > 0 && (
        <View style={kitStyles.wrapRow}>
          {tags.map(({ id, name }) => (
            <Badge key={id} label={name} tone="info" />
          ))}
        </View>
      )}
    </Panel>
  );
}
