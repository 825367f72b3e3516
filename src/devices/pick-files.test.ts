import { Alert } from 'react-native';
import { captureFromCamera, pickImagesFromGallery } from './pick-files';

type Permission = { granted: boolean; canAskAgain: boolean };

let mockPermission: Permission;
let mockAnswer: Permission;

jest.mock('expo-image-picker', () => {
  const answer = async () => ({ assets: [{ uri: 'file:///1' }, { uri: 'file:///2', fileName: 'b.png' }] });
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

test.each([
  ['granted before', yes, no, true, 0],
  ['granted when asked', no, yes, true, 0],
  ['refused when asked', no, no, false, 0],
  ['refused for good', never, yes, false, 1],
])('the camera, %s', async (_, before, asked, opens, alerts) => {
  const alert = jest.spyOn(Alert, 'alert').mockReset();
  mockPermission = before;
  mockAnswer = asked;
  const photo = { uri: 'file:///1', name: expect.stringMatching(/^foto-\d+\.jpg$/), mimeType: 'image/jpeg' };
  expect(await captureFromCamera()).toEqual(opens ? photo : null);
  expect(alert).toHaveBeenCalledTimes(alerts);
});

test('images without a name are numbered', async () => {
  const names = (await pickImagesFromGallery()).map(({ name }) => name);
  expect(names).toEqual([expect.stringMatching(/^galeri-\d+-0\.jpg$/), 'b.png']);
});
