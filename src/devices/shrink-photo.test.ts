/*
 * Runs shrinkPhoto against a mocked image library, checking both the file it returns and the
 * resize it asks for. The mock renders an image as 3000 by 4000 and names the saved file after the
 * chosen format, so the expected address reveals that format.
 */
import { shrinkPhoto } from './shrink-photo';

/**
 * Jest lifts the mock factories above the imports, and lets them use only outer variables whose
 * names begin with "mock".
 */
const mockResize = jest.fn();

jest.mock('./files', () => ({ deleteTemporaryFile: () => {} }));
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: { JPEG: 'jpeg', PNG: 'png' },
  ImageManipulator: {
    manipulate(uri: string) {
      if (uri.includes('damaged')) throw new Error('This is no image.');
      const saveAsync = async ({ format }: { format: string }) => ({ uri: `file:///small.${format}` });
      const image = { width: 3000, height: 4000, saveAsync, release() {} };
      return { resize: mockResize, renderAsync: async () => image, release() {} };
    },
  },
}));

const jpeg = { uri: 'file:///1.webp', name: 'Fiş.webp', mimeType: 'image/webp', size: 9_000_000 };
const png = { uri: 'file:///1.png', name: 'Logo.png', mimeType: 'image/png', size: 9_000_000 };
const damaged = { ...jpeg, uri: 'file:///damaged' };

test.each([
  [
    'a wide one',
    jpeg,
    { width: 4000, height: 3000 },
    { uri: 'file:///small.jpeg', name: 'Fiş.jpg' },
    { width: 1600 },
  ],
  ['one whose size nobody knows', jpeg, undefined, { mimeType: 'image/jpeg' }, { height: 1600 }],
  [
    'one that may be transparent',
    png,
    undefined,
    { uri: 'file:///small.png', mimeType: 'image/png' },
    { height: 1600 },
  ],
  ['a small one', jpeg, { width: 1600, height: 900 }, jpeg, undefined],
  ['a damaged one', damaged, undefined, damaged, undefined],
])('a photo, %s', async (_, photo, size, sent, resized) => {
  // Without this, a row that expects no resize would see the call of the row before.
  mockResize.mockClear();
  expect(await shrinkPhoto(photo, size)).toMatchObject(sent);
  expect(mockResize.mock.lastCall?.[0]).toEqual(resized);
});
