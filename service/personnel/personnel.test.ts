/*
 * Tests employee cards through calls to a service created anew for each test, so no test sees the
 * cards of another. They follow balances and items onto the card, check what a change leaves
 * alone, and check when a second card is refused.
 */
import { createService } from '../service';
import { client } from '../testing';

type Card = {
  id: string;
  employeeNo: string;
  grossSalary: string | null;
  iban: string | null;
  advanceBalance: string;
  activeAssetCount: number;
  assets: { id: string }[];
  transactions: { id: string }[];
};

const ayse = { firstName: 'Ayşe', lastName: 'Demir', startDate: '2024-05-01' };

test('an advance, its repayment and an item come to what the card says, and a returned item is gone', async () => {
  const call = await client(createService());
  const { data } = await call<Card>('POST', 'personnel/employees', ayse);
  const path = `personnel/employees/${data.id}`;
  const book = (type: string, amount: string, date: string) =>
    call('POST', `${path}/transactions`, { type, amount, date });
  // The balance is 1000.50 less 400.25, which makes 600.25. The bonus is there to show that it
  // does not count.
  await book('ADVANCE', '1000.50', '2026-03-05');
  await book('ADVANCE_REPAYMENT', '400.25', '2026-03-20');
  await book('BONUS', '5000', '2026-03-10');
  await call('POST', `${path}/assets`, { name: 'Telefon', assignedAt: '2026-03-05' });

  const { data: card } = await call<Card>('GET', path);
  // The number follows the fourteen cards of the sample company, so it changes with the people
  // hired there.
  expect(card).toMatchObject({ employeeNo: 'P015', advanceBalance: '600.25', activeAssetCount: 1 });
  const giveBack = () =>
    call('PATCH', `personnel/assets/${card.assets[0]?.id}/return`, { returnedAt: '2026-04-01' });
  expect((await giveBack()).status).toBe(200);
  // The first return has set the day, so the same request now conflicts with it.
  expect((await giveBack()).status).toBe(409);
  expect((await call<Card>('GET', path)).data.activeAssetCount).toBe(0);
});

test('a change leaves alone what it does not name, and a user has one card', async () => {
  const call = await client(createService());
  const { data: users } = await call<{ id: string; email: string }[]>('GET', 'users');
  // This user has to belong to the company and have no card in the sample data, or the first card
  // would be refused already.
  const userId = users.find(({ email }) => email === 'sahip@ornek.test')?.id;
  const { data } = await call<Card>('POST', 'personnel/employees', { ...ayse, userId, grossSalary: '45000' });
  const { data: changed } = await call<Card>('PUT', `personnel/employees/${data.id}`, {
    ...ayse,
    iban: 'TR33',
  });
  // The salary and the number were not in the second request, so they must come through from the
  // stored card, although the method is PUT.
  expect(changed).toMatchObject({ employeeNo: data.employeeNo, grossSalary: '45000', iban: 'TR33' });
  const second = await call('POST', 'personnel/employees', { ...ayse, userId });
  expect(second.fieldErrors).toMatchObject([{ field: 'userId' }]);
});

test('somebody who comes back has a second card, but is never employed on both', async () => {
  const call = await client(createService());
  const person = { ...ayse, nationalId: '12345678901' };
  const save = (method: string, path: string, body: object) =>
    call<Card>(method, `personnel/employees${path}`, body);
  const { data: former } = await save('POST', '', { ...person, endDate: '2025-01-31' });
  // The first card runs from 2024-05-01 to 2025-01-31, so a start on 2025-01-15 falls inside it,
  // while one on 2026-01-05 lies after it.
  expect((await save('POST', '', { ...person, startDate: '2025-01-15' })).status).toBe(422);
  expect((await save('POST', '', { ...person, startDate: '2026-01-05' })).status).toBe(200);
  // Whoever may not see the number sends none.
  const reopened = await save('PUT', `/${former.id}`, { ...ayse, endDate: null });
  // Without an end the first card would reach into the one from 2026. The clash is found although
  // the request has no number, because sentCard then takes the stored one.
  expect(reopened.fieldErrors).toMatchObject([{ field: 'nationalId' }]);
});
