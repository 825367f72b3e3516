import { getCurrentPositionAsync, requestForegroundPermissionsAsync } from 'expo-location';
import { readPosition } from './position';

jest.mock('expo-location', () => ({
  Accuracy: {},
  requestForegroundPermissionsAsync: jest.fn(async () => ({ granted: true })),
  getCurrentPositionAsync: jest.fn(async () => ({
    coords: { latitude: 37.87, longitude: 32.49, accuracy: 0 },
  })),
}));

test('a position has whole metres of accuracy where the phone knows it, and is none without permission', async () => {
  expect(await readPosition()).toEqual({ lat: 37.87, lng: 32.49 });
  const coords = { latitude: 37.87, longitude: 32.49, accuracy: 12.6 };
  jest
    .mocked(getCurrentPositionAsync)
    .mockResolvedValueOnce(
      Object.assign(
        { timestamp: 0 },
        { coords: { ...coords, altitude: null, altitudeAccuracy: null, heading: null, speed: null } },
      ),
    );
  expect(await readPosition()).toMatchObject({ accuracyM: 13 });
  jest.mocked(requestForegroundPermissionsAsync).mockResolvedValueOnce({ granted: false } as never);
  expect(await readPosition()).toBeNull();
});
