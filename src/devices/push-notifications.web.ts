/** The browser gets no push notifications. */
export async function registerForPushNotifications(): Promise<void> {}

export async function unregisterFromPushNotifications(): Promise<void> {}
