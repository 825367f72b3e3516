/*
 * Plays one employee's pay from January to April 2026 through the routes, with leave, attendance,
 * overtime, advances and deductions booked in between. The steps build on each other: each
 * approval closes its month, and what it leaves open shows up in the next, so their order can't be
 * changed. Expected amounts are exact where they are compared as text.
 */
import { createService } from '../service';
import { client } from '../testing';

type Line = {
  id: string;
  employeeName: string;
  paidDays: number;
  gross: string;
  net: string;
  payable: string;
};
type Run = { id: string; lines: Line[] };
type Id = { id: string };
type Owing = { advanceBalance: string; transactions: (Id & { type: string })[] };
type Month = { rows: { employee: Id; totals: object }[] };

test('an advance, leave, attendance and pay agree, to the kuruş and over the months of a year', async () => {
  const call = await client(createService());
  const { data: users } = await call<(Id & { email: string })[]>('GET', 'users');
  // The employee is tied to a user because the leave calls below name no employee.
  const { data: elif } = await call<Id>('POST', 'personnel/employees', {
    firstName: 'Elif',
    lastName: 'Çınar',
    startDate: '2020-06-01',
    grossSalary: '150000',
    userId: users.find(({ email }) => email === 'sahip@ornek.test')?.id,
  });
  // Approves each leave twice; the second decision has to fail, as a leave is decided once.
  const takeLeave = async (type: string, startDate: string, endDate: string) => {
    const { data } = await call<Id>('POST', 'hr/leaves', { type, startDate, endDate });
    const decide = () => call('PATCH', `hr/leaves/${data.id}/decide`, { decision: 'APPROVED' });
    expect((await decide()).status).toBe(200);
    expect((await decide()).status).toBe(409);
  };
  const enter = (date: string, status: string, overtimeHours?: string) =>
    call('PUT', 'hr/attendance', { employeeId: elif.id, date, status, overtimeHours });
  // Without a date a booking falls in February.
  const book = (type: string, amount: string, date = '2026-02-10') =>
    call('POST', `personnel/employees/${elif.id}/transactions`, { type, amount, date });
  expect((await call('POST', 'payroll/runs', { period: '2099-01' })).status).toBe(422);
  const pay = async (period: string) => {
    const { data, status } = await call<Run>('POST', 'payroll/runs', { period });
    return { status, id: data?.id, line: data?.lines.find(({ id }) => id === elif.id) };
  };

  // January has 31 days, yet a whole month is paid as 30.
  expect((await pay('2026-01')).line).toMatchObject({ paidDays: 30, net: '111698.53' });

  // Thursday to Monday, of which the weekend is no leave.
  await takeLeave('UNPAID', '2026-02-05', '2026-02-09');
  await takeLeave('ANNUAL', '2026-02-12', '2026-02-13');
  await enter('2026-02-17', 'ABSENT');
  await enter('2026-02-18', 'WORKED', '7.5');
  expect((await enter('2026-02-18', 'WORKED', '22')).status).toBe(422);
  // A Saturday: it brings the overtime to 7.5 + 2.5 = 10 hours and counts as a worked day.
  await enter('2026-02-21', 'WORKED', '2.5');
  await book('ADVANCE', '5000.50');
  await book('ADVANCE_REPAYMENT', '1000');
  await book('BONUS', '2000');
  await book('DEDUCTION', '250');
  await book('ADVANCE', '700', '2026-03-01');

  const { data: month } = await call<Month>('GET', 'hr/attendance?month=2026-02');
  // February has 20 weekdays. Five on leave and one absent leave 14, and the Saturday makes 15.
  expect(month.rows.find(({ employee }) => employee.id === elif.id)?.totals).toEqual({
    worked: 15,
    leave: 5,
    sick: 0,
    absent: 1,
    overtimeHours: '10',
  });
  const { data: ahead } = await call<Month>('GET', 'hr/attendance?month=2099-01');
  expect(ahead.rows[0]?.totals).toMatchObject({ worked: 0 });
  const { data: card } = await call<{ leaveBalance: object }>('GET', `personnel/employees/${elif.id}`);
  expect((await call('GET', 'hr/leaves/my-balance')).data).toEqual(card.leaveBalance);

  const february = await pay('2026-02');
  // Three days of unpaid leave and one absence cost 4 of 30 days; the annual leave costs none. Of
  // the net, 250 goes for the deduction and 5000.50 - 1000 = 4000.50 for the advance: 102474.31 -
  // 4250.50 = 98223.81.
  expect(february.line).toMatchObject({
    paidDays: 26,
    gross: '142000.00',
    net: '102474.31',
    payable: '98223.81',
  });
  expect((await call('POST', `payroll/runs/${february.id}/approve`, {})).status).toBe(200);
  // An approved month can be neither calculated again nor given other attendance.
  expect((await pay('2026-02')).status).toBe(409);
  expect((await enter('2026-02-19', 'WORKED', '2')).status).toBe(409);

  // What the pay has withheld isn't owed any more, and the next one withholds the rest alone.
  const { data: owing } = await call('GET', `personnel/employees/${elif.id}`);
  // The approval booked 4000.50 as paid back, so March's advance of 700 is all that is left.
  expect(owing).toMatchObject({ advanceBalance: '700.00' });
  await takeLeave('UNPAID', '2026-03-09', '2026-03-13');
  // The foreman confirms a day of it.
  await enter('2026-03-10', 'LEAVE');
  const march = await pay('2026-03');
  // Five unpaid days take a weekend along: 30 - 5 - 2 = 23. The confirmed day must still count as
  // unpaid, or four days would give 26.
  expect(march.line?.paidDays).toBe(23);
  expect(Number(march.line?.net) - Number(march.line?.payable)).toBeCloseTo(700);

  // More than a month's pay is withheld over several, and never paid out below 0.
  await book('ADVANCE', '200000', '2026-03-20');
  await book('BONUS', '1000', '2026-03-20');
  // Reading the draft works it out again, so it holds both bookings made since it was calculated.
  const { data: draft } = await call<Run>('GET', `payroll/runs/${march.id}`);
  const live = draft.lines.find(({ id }) => id === elif.id);
  expect(live).toMatchObject({ payable: '0.00' });
  expect(Number(live?.gross)).toBeCloseTo(Number(march.line?.gross) + 1000);
  await call('POST', `payroll/runs/${march.id}/approve`, {});
  const { data: paid } = await call<Owing>('GET', `personnel/employees/${elif.id}`);
  // The whole net went towards 200000 + 700, and the remainder stays owed.
  expect(Number(paid.advanceBalance)).toBeCloseTo(200_700 - Number(live?.net));
  expect((await book('ADVANCE', '10', '2026-03-21')).status).toBe(422);
  const withheld = paid.transactions.find(({ type }) => type === 'ADVANCE_REPAYMENT');
  // A repayment in an approved month is settled and can't be deleted.
  expect(withheld).toMatchObject({ isSettled: true });
  expect((await call('DELETE', `personnel/transactions/${withheld?.id}`)).status).toBe(409);

  await takeLeave('UNPAID', '2026-04-01', '2026-04-30');
  // With every workday unpaid the paid days are set to 0 outright, not counted down from 30.
  expect((await pay('2026-04')).line).toMatchObject({ paidDays: 0, gross: '0.00' });
});
