import { apiClient, apiPath } from '@/data';
import { describePart } from './describe-part';

describePart('company', async (find) => {
  // What a form can empty, and whoever may only look is told.
  const taxes = { taxIdentifier: '2270563499', taxOffice: 'Selçuk' };
  await apiClient.patch(apiPath`companies/${find('companies', {})}`, taxes);

  // A rule that rests, beside the one that holds.
  const rule = { minAmount: 5000, approverIds: [find('users', { email: 'sahip@ornek.test' })] };
  await apiClient.put('approvals/rules', { ...rule, subject: 'SALES_ORDER_CONFIRM', isActive: false });

  // A calendar that can be followed.
  await apiClient.post('calendar-feed', {});
});
