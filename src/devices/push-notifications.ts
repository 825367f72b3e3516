import Constants, { ExecutionEnvironment } from 'expo-constants';
import { isDevice, modelName } from 'expo-device';
import { apiClient } from '@/data';
import { notificationSoundFile } from '@/domain';
import { createMutex } from '@/lib';

type Notifications = typeof import('expo-notifications');

/** The store's general client app takes no push notifications for the apps that it runs. */
const isSupported = () => isDevice && Constants.executionEnvironment !== ExecutionEnvironment.StoreClient;

// A sign-in right after a sign-out must find the former user's registration gone.
const inTurn = createMutex();

let loaded: Notifications | undefined;

/** The module registers as it loads, which the general client app doesn't bear: it loads on first use. */
function load(): Notifications {
  if (loaded) return loaded;
  const notifications: Notifications = require('expo-notifications');
  notifications.setNotificationHandler({
    // The app in front plays the user's own sound instead.
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      shouldSetBadge: true,
      shouldPlaySound: false,
    }),
  });
  loaded = notifications;
  return notifications;
}

async function createChannels({ setNotificationChannelAsync, AndroidImportance }: Notifications) {
  await setNotificationChannelAsync('default', { name: 'default', importance: AndroidImportance.DEFAULT });
  await setNotificationChannelAsync('kelvora', {
    name: 'Kelvora bildirimleri',
    importance: AndroidImportance.HIGH,
    sound: notificationSoundFile('kel'),
  });
}

async function isAllowed({ getPermissionsAsync, requestPermissionsAsync }: Notifications) {
  const { granted } = await getPermissionsAsync();
  return granted || (await requestPermissionsAsync()).granted;
}

async function register(): Promise<void> {
  const notifications = load();
  // First the channels: without one the system doesn't ask the user.
  await createChannels(notifications);
  if (!(await isAllowed(notifications))) return;
  const { data: pushToken } = await notifications.getDevicePushTokenAsync();
  const device = { pushToken, platform: 'MOBILE', name: modelName ?? undefined };
  await apiClient.post('devices/register', device, { skipTenantHeaders: true });
}

async function unregister(): Promise<void> {
  const notifications = load();
  await notifications.dismissAllNotificationsAsync();
  await notifications.unregisterForNotificationsAsync();
}

const whereSupported = (work: () => Promise<void>) => async (): Promise<void> => {
  // The app is whole without push notifications, so no failure goes further.
  if (isSupported()) await inTurn(work).catch(() => {});
};

/** Has the service send the signed-in user's notifications to this phone, if the user agrees. */
export const registerForPushNotifications = whereSupported(register);

/** Ends that, and takes away those that the phone still shows. */
export const unregisterFromPushNotifications = whereSupported(unregister);
