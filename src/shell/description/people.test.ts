import { apiClient, apiPath } from '@/data';
import { describePart } from './describe-part';

type Made = { id: string };

describePart('people', async (find) => {
  // What else a card holds, and an edit mustn't lose.
  await apiClient.put(apiPath`personnel/employees/${find('employees', { employeeNo: 'P002' })}`, {
    firstName: 'Murat',
    lastName: 'Aydın',
    birthDate: '1984-03-09',
    startDate: '2022-05-02',
    endDate: '2026-06-30',
    iban: 'TR330006100519786457841326',
    emergencyContact: 'Ali Aydın',
    notes: 'Taşınıyor',
  });

  // The user's own card, with leave that was refused and a day at work.
  const { id: userId } = await apiClient.get<Made>('users/me');
  await apiClient.put(apiPath`personnel/employees/${find('employees', { employeeNo: 'P001' })}`, {
    firstName: 'Zeynep',
    lastName: 'Kaya',
    startDate: '2017-11-03',
    email: 'zeynep@ornek.test',
    nationalId: '10000000146',
    userId,
  });
  const day = { startDate: '2026-06-08', endDate: '2026-06-08', note: 'Taşınıyorum' };
  const leave = await apiClient.post<Made>('hr/leaves', { type: 'EXCUSE', ...day });
  const refusal = { decision: 'REJECTED', note: 'Sayım haftası' };
  await apiClient.patch(apiPath`hr/leaves/${leave.id}/decide`, refusal);
  await apiClient.post('hr/leaves', { type: 'ANNUAL', ...day });
  const { code } = await apiClient.get<{ code: string }>('time-clock/code');
  for (const way of [
    { method: 'QR', code },
    { method: 'GPS', lat: 37.9254, lng: 32.5426 },
    { method: 'GPS', lat: 0, lng: 0 },
  ])
    await apiClient.post('time-clock/punch', way);

  // Nothing on the payroll but a warning, while that can still be changed.
  await apiClient.post('personnel/employees', { firstName: 'Ada', lastName: 'Arı', startDate: '2026-01-05' });

  // A device that is invoiced before its repair, and one that went back without an invoice.
  const device = {
    currentAccountId: find('currentAccounts', {}),
    deviceName: 'Sandalye',
    complaint: 'Sallanıyor',
  };
  const invoiced = await apiClient.post<Made>('service/tickets', device);
  const part = { description: 'Ayak', quantity: '1', unitPrice: '250', taxRate: '20' };
  await apiClient.post(apiPath`service/tickets/${invoiced.id}/parts`, part);
  await apiClient.post(apiPath`service/tickets/${invoiced.id}/invoice`, {});
  const returned = await apiClient.post<Made>('service/tickets', device);
  for (const status of ['DIAGNOSING', 'READY', 'DELIVERED'])
    await apiClient.patch(apiPath`service/tickets/${returned.id}/status`, { status });
});
