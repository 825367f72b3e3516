/*
 * Prepares fixed assets, a department, loans and a sales return for the snapshots of the cards
 * part. It runs once before any of them is taken, so the screens see all of these records
 * together. What already exists is looked up, while new records are followed up by the id in the
 * answer to their creation.
 */
import { apiClient, apiPath } from '@/data';
import { describePart } from './describe-part';

describePart('cards', async (find) => {
  /** Adds to a card what its form has no field for, or what none of the others has, so that no edit loses it. */
  const fill = async (path: string, more: object) =>
    apiClient.put(path, { ...(await apiClient.get<object>(path)), ...more });
  const asset = find('fixedAssets', { code: 'DMR0001' });
  // The whole card is read, the new fields are laid over it and everything is put back, so the
  // fields not named here keep their values.
  await fill(apiPath`fixed-assets/${asset}`, {
    supplierAccountId: find('currentAccounts', { type: 'SUPPLIER' }),
    warrantyUntil: '2029-03-05',
    brandModel: 'CNC 5',
    invoiceNumber: 'ABC2026000000015',
    notes: 'Yılda bir bakım',
  });
  await fill(apiPath`departments/${find('departments', { code: 'SM' })}`, { description: 'Perakende' });

  await apiClient.post(apiPath`fixed-assets/${find('fixedAssets', { code: 'DMR0004' })}/dispose`, {
    status: 'SCRAPPED',
    disposalDate: '2026-05-04',
    disposalAmount: '0',
  });

  // Loans that no account has received, and that ended before their time.
  const cashAccountId = find('cashAccounts', { name: 'Ticari Hesap' });
  const take = async (code: string) => {
    const days = { startDate: '2026-05-04', firstDueDate: '2026-06-04' };
    const terms = {
      name: 'Araç kredisi',
      principal: '90000',
      annualRate: 40,
      termMonths: 3,
      disburse: false,
      ...days,
    };
    return apiClient.post<{ id: string }>('loans', { ...terms, code });
  };
  // Stays as it was taken, beside one loan closed early and one cancelled; the three differ at
  // first only in their code.
  await take('KRD0004');
  const closed = await take('KRD0005');
  // Lies between the start on 4 May and the first due date of 4 June, so the loan is closed before
  // any instalment falls due.
  const payment = { cashAccountId, paymentDate: '2026-05-18' };
  await apiClient.post(apiPath`loans/${closed.id}/close-early`, payment);
  const cancelled = await take('KRD0006');
  await apiClient.post(apiPath`loans/${cancelled.id}/cancel`, { reason: 'Yanlış girildi' });

  const invoice = find('tradeDocuments', { kind: 'SALES_INVOICE', status: 'POSTED' });
  const goodsBack = { targetKind: 'SALES_RETURN' };
  const returned = await apiClient.post<{ id: string }>(
    apiPath`trade-documents/${invoice}/convert`,
    goodsBack,
  );
  // Converting only gives the return its id; posting it is a step of its own.
  await apiClient.post(apiPath`trade-documents/${returned.id}/post`, {});
});
