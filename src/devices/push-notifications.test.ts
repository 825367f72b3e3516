/*
 * Checks what registering and unregistering ask of the notification module, and in which order.
 * The mocked calls write their names into one shared list, while registrations are counted from
 * the requests that reached the test service. Consent is a shared flag that the second test turns
 * off for good, so the first must run before it.
 */
import { startSignedIn } from '@/data/testing';
import { registerForPushNotifications, unregisterFromPushNotifications } from './push-notifications';

/**
 * Jest lets a mock factory use outside variables only if their names start with "mock".
 */
const mockSteps: string[] = [];
let mockGranted = true;

jest.mock('expo-device', () => ({ isDevice: true, modelName: 'Pixel 9' }));
// The empty constants name no execution environment, so push counts as supported here.
jest.mock('expo-constants', () => ({
  __esModule: true,
  default: {},
  ExecutionEnvironment: { StoreClient: 'storeClient' },
}));

jest.mock('expo-notifications', () => {
  const step = (name: string, answer?: () => unknown) => async () => {
    mockSteps.push(name);
    return answer?.();
  };
  return {
    AndroidImportance: {},
    setNotificationHandler: () => {},
    setNotificationChannelAsync: step('channel'),
    getPermissionsAsync: async () => ({ granted: false }),
    requestPermissionsAsync: step('ask', () => ({ granted: mockGranted })),
    getDevicePushTokenAsync: step('token', () => ({ data: 'token-1' })),
    dismissAllNotificationsAsync: step('dismiss'),
    unregisterForNotificationsAsync: step('unregister'),
  };
});

const registrations = ({ service }: Awaited<ReturnType<typeof startSignedIn>>) =>
  service.requests.filter(({ path }) => path === 'devices/register').length;

beforeEach(() => {
  mockSteps.length = 0;
});

test('the phone gets the notifications of whoever is signed in, and of nobody after that', async () => {
  const app = await startSignedIn();
  // Nothing awaits this, so the sign-out comes while registering is still under way; the mutex
  // alone keeps "dismiss" behind "token".
  registerForPushNotifications();
  await unregisterFromPushNotifications();
  expect(mockSteps).toEqual(['channel', 'channel', 'ask', 'token', 'dismiss', 'unregister']);
  expect(registrations(app)).toBe(1);
});

test('without the user’s consent nothing is registered', async () => {
  const app = await startSignedIn();
  mockGranted = false;
  await registerForPushNotifications();
  expect(mockSteps.at(-1)).toBe('ask');
  expect(registrations(app)).toBe(0);
});
