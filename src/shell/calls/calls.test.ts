import { blanks, findCalls } from './find-calls';
import { tryWrites } from './try-writes';

test('no id can name another path', async () => {
  const paths = (await findCalls()).map(({ path }) => path);
  expect(paths.filter((path) => blanks.some((id) => path.includes(id)))).toEqual([]);
});

test('no write leaves a list or a figure outdated', async () => {
  const { made, outdated } = await tryWrites();
  expect(outdated).toEqual([]);
  // Calls that can't be made up any more would leave nothing to find.
  expect(made).toEqual(
    expect.arrayContaining([
      'trade-documents',
      'trade-documents/%3F0/post',
      'cash-transactions/counterparty',
      'current-accounts/%3F0',
      'products/%3F0',
      'stock-movements',
      'departments/%3F0',
      'personnel/employees/%3F0',
      'crm/opportunities/%3F0/move',
      'tasks',
    ]),
  );
});
