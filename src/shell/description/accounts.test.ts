/*
 * Fills one current account before the screens of the accounts part are described. The callback
 * runs once, while the app is being started, and every snapshot of the part is then taken from the
 * data it leaves. It first completes the account and its contact and address, then brings several
 * of its records to an end. The ids come from lookups by field values, so the names used here have
 * to match the data that the app starts with.
 */
import { apiClient, apiPath } from '@/data';
import { describePart } from './describe-part';

describePart('accounts', async (find) => {
  const id = find('currentAccounts', { name: 'Güneş Koleji' });
  const ofAccount = { currentAccountId: id };
  const fieldOf = (fieldType: string) => find('customFields', { fieldType });

  // All that an account can hold, so that no edit loses any of it.
  const { version } = await apiClient.get<{ version: number }>(apiPath`current-accounts/${id}`);
  // Sends back the version that was read just before, so the read has to stay ahead of this
  // change.
  await apiClient.patch(apiPath`current-accounts/${id}`, {
    version,
    legalName: 'Güneş Eğitim Kurumları A.Ş.',
    website: 'gunes.test',
    iban: 'TR330006100519786457841326',
    branchId: find('branches', { name: 'Selçuklu mağazası' }),
    priceLevel: 2,
  });
  await apiClient.post(apiPath`current-accounts/${id}/custom-fields`, [
    { fieldDefinitionId: fieldOf('BOOLEAN'), value: true },
    { fieldDefinitionId: fieldOf('DATE'), value: '2027-03-05' },
  ]);
  await apiClient.patch(apiPath`custom-fields/${fieldOf('TEXT')}`, { isRequired: true });
  const contact = find('accountContacts', ofAccount);
  await apiClient.patch(apiPath`current-accounts/${id}/contacts/${contact}`, {
    email: 'muhasebe@gunes.test',
  });
  const place = { line2: 'Kat 3', district: 'Meram' };
  const address = find('accountAddresses', ofAccount);
  await apiClient.patch(apiPath`current-accounts/${id}/addresses/${address}`, place);

  // What is over: a balance that was withdrawn, a revoked link, a filed document and a cancelled plan.
  const period = { periodStart: '2026-01-01', periodEnd: '2026-03-31' };
  // The same period is posted twice, once with a note and once without, and a single
  // reconciliation is cancelled afterwards.
  for (const note of ['İlk çeyrek', undefined])
    await apiClient.post(apiPath`current-accounts/${id}/reconciliations`, { ...period, note });
  const reconciliation = find('reconciliations', ofAccount);
  await apiClient.post(apiPath`current-accounts/${id}/reconciliations/${reconciliation}/cancel`, {});
  const rights = { canOrder: false, canPay: false };
  // The answer gives the id of this very link, so the revocation needs no lookup that might match
  // another one.
  const link = await apiClient.post<{ id: string }>('customer-portal/accesses', { ...ofAccount, ...rights });
  await apiClient.post(apiPath`customer-portal/accesses/${link.id}/revoke`, {});
  await apiClient.patch(apiPath`current-accounts/${id}/files/${find('accountFiles', ofAccount)}/archive`, {});
  const plan = find('paymentPlans', { title: 'Geciken faturalar' });
  await apiClient.post(apiPath`current-account-payment-plans/${plan}/cancel`, { reason: 'Peşin ödendi' });
});
