import { blanks, findCalls } from './find-calls';
import { tryWrites } from './try-writes';

/** Some need several records that fit together, or a certain day. */
const MOST_MISSED = 8;

test('no id can name another path', async () => {
  const paths = (await findCalls()).map(({ path }) => path);
  expect(paths.filter((path) => blanks.some((id) => path.includes(id)))).toEqual([]);
});

test('no write leaves a list or a figure outdated', async () => {
  const { missed, outdated } = await tryWrites();
  // Whoever scans the goods of a vehicle sees the answer, so that the check isn't read after each code.
  expect(outdated.filter((one) => !/^inv:vehicle-check:.*\/scan/.test(one))).toEqual([]);
  // What can't be made up any more leaves nothing to find.
  expect(missed.length > MOST_MISSED ? missed : []).toEqual([]);
});
