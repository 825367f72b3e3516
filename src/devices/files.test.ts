import { cacheFileName } from './cache-file-name';
import { deleteTemporaryFile, readTextFile, writeTemporaryFile } from './files';

const mockDisk = new Map<string, string>();

jest.mock('expo-file-system', () => {
  const cache = { uri: 'file:///data/cache/' };
  class File {
    readonly uri: string;
    constructor(place: string | typeof cache, name = '') {
      this.uri = typeof place === 'string' ? place : place.uri + name;
    }
    get exists() {
      return mockDisk.has(this.uri);
    }
    create() {
      if (this.exists) throw new Error('There is such a file.');
      mockDisk.set(this.uri, '');
    }
    write(content: string) {
      mockDisk.set(this.uri, content);
    }
    async bytes() {
      return new TextEncoder().encode(mockDisk.get(this.uri));
    }
    delete() {
      if (!mockDisk.delete(this.uri)) throw new Error('There is no such file.');
    }
  }
  return { File, Paths: { cache } };
});

test.each([
  ['a/b:c??.pdf', 'a_b_c_.pdf'],
  ['ş'.repeat(150), 'ş'.repeat(120)],
  ['..', expect.stringMatching(/^dosya-\d+$/)],
  ['', expect.stringMatching(/^dosya-\d+$/)],
])('content named "%s" lies in the cache as "%s"', (name, plain) => {
  expect(cacheFileName(name)).toEqual(plain);
});

test('a file replaces the one of its name, and only files in the cache are ever removed', async () => {
  await writeTemporaryFile('1', 'liste.csv');
  const uri = await writeTemporaryFile('2', 'liste.csv');
  expect(await readTextFile(uri)).toBe('2');

  mockDisk.set('file:///storage/DCIM/foto.jpg', '');
  for (const address of [uri, uri, 'file:///storage/DCIM/foto.jpg']) deleteTemporaryFile(address);
  expect([...mockDisk.keys()]).toEqual(['file:///storage/DCIM/foto.jpg']);
});
