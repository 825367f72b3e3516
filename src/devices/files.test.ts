/*
 * Runs the file functions against a disk that is just a map from address to content. The mocked
 * classes read and change that map, and the tests look at which addresses are left in it. Nothing
 * empties it between tests, so the photo from one test still lies there in the next.
 */
import { cacheFileName } from './cache-file-name';
import {
  deleteAllTemporaryFiles,
  deleteTemporaryFile,
  downloadWithEnding,
  readTextFile,
  writeTemporaryFile,
} from './files';

const mockDisk = new Map<string, string>();

jest.mock('expo-file-system', () => {
  class File {
    readonly uri: string;
    constructor(...places: (string | { uri: string })[]) {
      this.uri = places.map((place) => (typeof place === 'string' ? place : place.uri)).join('/');
    }
    get exists() {
      return mockDisk.has(this.uri);
    }
    create() {
      // Writing the same name twice passes only because the old file is deleted before the new one
      // is created.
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
    static createDownloadTask = (address: string, file: File) => ({
      downloadAsync: async () => file.write(address),
    });
    /** The system names what it downloads into a folder, and knows the ending by the type. */
    static async downloadFileAsync(address: string, folder: Directory) {
      const file = new File(folder, '1b9d.pdf');
      file.write(address);
      return file;
    }
  }
  class Directory extends File {
    get #content() {
      return [...mockDisk.keys()].filter((uri) => uri.startsWith(`${this.uri}/`));
    }
    /**
     * Folders aren't stored: one exists as long as some file's address begins with its own.
     */
    get exists() {
      return this.#content.length > 0;
    }
    create() {}
    delete() {
      for (const uri of this.#content) mockDisk.delete(uri);
    }
  }
  return { Directory, File, Paths: { cache: new Directory('file:///data/cache') } };
});

// A run of forbidden characters becomes one underscore, and a long name is cut before its ending:
// 115 letters and ".xlsx" make 120 characters.
test.each([
  ['a/b:c??.pdf', 'a_b_c_.pdf'],
  ['Fatura[1].pdf', 'Fatura_1_.pdf'],
  [`${'ş'.repeat(150)}.xlsx`, `${'ş'.repeat(115)}.xlsx`],
  ['..', expect.stringMatching(/^dosya-\d+$/)],
  ['', expect.stringMatching(/^dosya-\d+$/)],
])('content named "%s" lies in the cache as "%s"', (name, plain) => {
  expect(cacheFileName(name)).toEqual(plain);
});

test('a file replaces the one of its name, and only files in the cache are ever removed', async () => {
  await writeTemporaryFile('1', 'liste.csv');
  const uri = await writeTemporaryFile('2', 'liste.csv');
  expect(await readTextFile(uri)).toBe('2');

  const photo = 'file:///storage/DCIM/foto.jpg';
  mockDisk.set(photo, '');
  // The second deletion of the same address throws in the mock and must be swallowed; the photo is
  // spared because its address lies outside the cache.
  for (const address of [uri, uri, photo]) deleteTemporaryFile(address);
  expect([...mockDisk.keys()]).toEqual([photo]);
});

test.each([
  ['Sözleşme', 'Sözleşme.pdf'],
  ['Diploma.PDF', 'Diploma.PDF'],
  ['ş'.repeat(150), `${'ş'.repeat(116)}.pdf`],
])('a download called "%s" lies on the device as "%s"', async (name, plain) => {
  expect(await downloadWithEnding('https://files.kelvora.example/1b9d', name)).toBe(
    `file:///data/cache/offered/${plain}`,
  );
  await deleteAllTemporaryFiles();
  // The folder of the first, short download must be gone too, though deleteAllTemporaryFiles
  // doesn't know its name.
  expect([...mockDisk.keys()].filter((uri) => uri.startsWith('file:///data/cache'))).toEqual([]);
});
