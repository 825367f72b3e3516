/*
 * Reads the position from a mocked phone whose permission and accuracy each row sets anew.
 */
import { readPosition } from './position';

const mockPhone = { granted: true, accuracy: 0 };

jest.mock('expo-location', () => ({
  Accuracy: {},
  requestForegroundPermissionsAsync: async () => ({ granted: mockPhone.granted }),
  getCurrentPositionAsync: async () => ({
    coords: { latitude: 37.87, longitude: 32.49, accuracy: mockPhone.accuracy },
  }),
}));

// An accuracy of 0 counts as unknown and is left out, 12.6 is rounded to 13, and 250,000 is held
// to the limit of 100,000.
test.each([
  [true, 0, { lat: 37.87, lng: 32.49 }],
  [true, 12.6, { lat: 37.87, lng: 32.49, accuracyM: 13 }],
  [true, 250_000, { lat: 37.87, lng: 32.49, accuracyM: 100_000 }],
  [false, 12.6, null],
])('with permission %s and an accuracy of %s the position is %j', async (granted, accuracy, position) => {
  Object.assign(mockPhone, { granted, accuracy });
  expect(await readPosition()).toEqual(position);
});
