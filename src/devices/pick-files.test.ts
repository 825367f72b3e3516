/*
 * Checks when the camera may open and what becomes of the images that the picker returns. The
 * mocked picker answers with the same two images for camera and gallery, while each test row sets
 * the permissions before and after asking.
 */
import { Alert } from 'react-native';
import { captureFromCamera, pickImagesFromGallery } from './pick-files';

type Permission = { granted: boolean; canAskAgain: boolean };

let mockPermission: Permission;
let mockAnswer: Permission;

jest.mock('expo-image-picker', () => {
  // The name and type still tell of HEIC while the address already ends in ".jpeg"; the address
  // has to win.
  const heic = { uri: 'file:///2.jpeg', fileName: 'IMG_2.HEIC', mimeType: 'image/heic', fileSize: 9 };
  const answer = async () => ({ assets: [{ uri: 'file:///1.jpeg' }, heic] });
  return {
    getCameraPermissionsAsync: async () => mockPermission,
    requestCameraPermissionsAsync: async () => mockAnswer,
    getMediaLibraryPermissionsAsync: async () => ({ granted: true }),
    launchCameraAsync: answer,
    launchImageLibraryAsync: answer,
  };
});

const yes = { granted: true, canAskAgain: true };
const no = { granted: false, canAskAgain: true };
const never = { granted: false, canAskAgain: false };

// The answer to asking contradicts the expected result where nobody should be asked: "granted
// before" would fail with it, and "refused for good" would open the camera.
test.each([
  ['granted before', yes, no, true, 0],
  ['granted when asked', no, yes, true, 0],
  ['refused when asked', no, no, false, 0],
  ['refused for good', never, yes, false, 1],
])('the camera, %s', async (_, before, asked, opens, alerts) => {
  // The spy outlives a row, so its calls are cleared before they are counted again.
  const alert = jest.spyOn(Alert, 'alert').mockReset();
  mockPermission = before;
  mockAnswer = asked;
  const photo = {
    uri: 'file:///1.jpeg',
    name: expect.stringMatching(/^foto-\d+\.jpg$/),
    mimeType: 'image/jpeg',
  };
  expect(await captureFromCamera()).toEqual(opens ? photo : null);
  expect(alert).toHaveBeenCalledTimes(alerts);
});

test('images come with a name of their own, and as what Android has made of them', async () => {
  expect(await pickImagesFromGallery()).toMatchObject([
    { name: expect.stringMatching(/^galeri-\d+-0\.jpg$/) },
    { name: 'IMG_2.jpg', mimeType: 'image/jpeg' },
  ]);
});
