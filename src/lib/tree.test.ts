/*
 * Runs both tree functions over one shared list, in which `kayıp` names a parent that the list
 * doesn't have.
 */
import { inTreeOrder, withoutBranch } from './tree';

const node = (id: string, parentId: string | null = null) => ({ id, parentId });
const parentOf = ({ parentId }: { parentId: string | null }) => parentId;
// Children may come before their parents.
const nodes = [node('raf', 'oda'), node('oda', 'kat'), node('kat'), node('bahçe'), node('kayıp', 'yok')];

test('a record can be moved to all but itself and what lies below it', () => {
  const ids = (id?: string) => withoutBranch(id, nodes, parentOf).map((row) => row.id);
  expect(ids('kat')).toEqual(['bahçe', 'kayıp']);
  expect(ids('raf')).toEqual(['oda', 'kat', 'bahçe', 'kayıp']);
  expect(ids()).toHaveLength(5);
  // The walk up from "a" goes to "b" and back to "a", where it has to stop; neither met "x", so
  // both stay.
  expect(withoutBranch('x', [node('a', 'b'), node('b', 'a')], parentOf)).toHaveLength(2);
});

test('records stand below their parents', () => {
  const tree = inTreeOrder(nodes, parentOf).map(({ row, depth }) => `${'-'.repeat(depth)}${row.id}`);
  // `kayıp` stands at depth 0, since its parent "yok" is not among the records.
  expect(tree).toEqual(['kat', '-oda', '--raf', 'bahçe', 'kayıp']);
});
