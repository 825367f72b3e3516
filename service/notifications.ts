/*
 * Lists a user's notifications, counts the unread ones and marks one as read. All three routes
 * start from notificationsOf, so none of them reaches another user's notifications.
 */
import { paginationQuerySchema } from '@/domain';
import type { User } from './auth';
import type { ServiceRecords } from './records';
import { get, patch, signedIn } from './route';
import { notFound, now, Page, type Stored } from './store';

/**
 * A null readAt means unread, and the unread count relies on exactly that.
 */
export type Notification = {
  userId: string;
  type: string;
  title: string;
  body?: string;
  readAt: string | null;
};

/** The user's notifications, the latest first. */
export const notificationsOf = ({ service, user }: { service: ServiceRecords; user: Stored<User> }) =>
  service.notifications
    .all()
    .filter(({ userId }) => userId === user.id)
    .reverse();

export const notificationRoutes = [
  get(
    'notifications',
    signedIn,
    (call) => new Page(notificationsOf(call), call.query(paginationQuerySchema)),
  ),
  get('notifications/unread-count', signedIn, (call) => {
    return notificationsOf(call).filter(({ readAt }) => readAt === null).length;
  }),
  patch('notifications/:id/read', signedIn, (call) => {
    // Searches only the caller's own list, so another user's id gets the same answer as one that
    // does not exist.
    const notification = notificationsOf(call).find(({ id }) => id === call.param('id'));
    if (!notification) throw notFound();
    // Marking it again keeps the first reading time.
    return call.service.notifications.update(notification.id, {
      readAt: notification.readAt ?? now().toISOString(),
    });
  }),
];
