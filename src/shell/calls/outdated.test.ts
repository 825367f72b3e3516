import { tryWrites } from './try-writes';

test('no write leaves a list or a figure outdated', async () => {
  const { made, outdated } = await tryWrites();
  expect(outdated).toEqual([]);
  // Calls that can't be made up any more would leave nothing to find.
  expect(made).toEqual(
    expect.arrayContaining([
      'trade-documents',
      'trade-documents/BLANK0/post',
      'cash-transactions/counterparty',
      'current-accounts/BLANK0',
      'products/BLANK0',
      'stock-movements',
      'departments/BLANK0',
      'personnel/employees/BLANK0',
      'crm/opportunities/BLANK0/move',
      'tasks',
    ]),
  );
});
