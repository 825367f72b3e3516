import { cacheFileName } from './cache-file-name';
import { deleteTemporaryFile, downloadWithEnding, readTextFile, writeTemporaryFile } from './files';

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
    get extension() {
      return `.${this.uri.split('.').at(-1)}`;
    }
    async move(to: File) {
      mockDisk.set(to.uri, mockDisk.get(this.uri) ?? '');
      this.delete();
    }
    /** The system names what it downloads into a folder, and knows the ending by the type. */
    static async downloadFileAsync(address: string, folder: Directory) {
      const file = new File(`${folder.uri}/1b9d.pdf`);
      mockDisk.set(file.uri, address);
      return file;
    }
  }
  class Directory extends File {
    create() {}
    delete() {}
  }
  return { Directory, File, Paths: { cache } };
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

test.each([
  ['Sözleşme', 'Sözleşme.pdf'],
  ['Diploma.PDF', 'Diploma.PDF'],
  ['ş'.repeat(150), `${'ş'.repeat(116)}.pdf`],
])('a download called "%s" lies on the device as "%s"', async (name, plain) => {
  expect(await downloadWithEnding('https://files.kelvora.example/1b9d', name)).toBe(
    `file:///data/cache/${plain}`,
  );
});
