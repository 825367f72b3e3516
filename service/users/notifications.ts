/*
 * Lists a user's notifications, counts the unread ones and marks one as read. The handlers all
 * start from the same filtered list, so what a caller can see or change is bounded by the
 * signed-in user's id.
 */
import { paginationQuerySchema } from '@/domain';
import type { ServiceRecords } from '../records';
import { get, patch, requireUser } from '../route';
import { notFound, now, Page, type Stored } from '../store';
import type { User } from './auth';

/**
 * A null `readAt` means unread; otherwise it holds an ISO timestamp.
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
    requireUser,
    (context) => new Page(notificationsOf(context), context.query(paginationQuerySchema)),
  ),
  get('notifications/unread-count', requireUser, (context) => {
    // Counts over the whole list, not over a page of it.
    return notificationsOf(context).filter(({ readAt }) => readAt === null).length;
  }),
  patch('notifications/:id/read', requireUser, (context) => {
    // Searching only the caller's own list makes another user's id end in the same not-found error
    // as an unknown one.
    const notification = notificationsOf(context).find(({ id }) => id === context.param('id'));
    if (!notification) throw notFound();
    // The first reading time is kept: marking the same notification again writes back the stored
    // `readAt`.
    return context.service.notifications.update(notification.id, {
      readAt: notification.readAt ?? now().toISOString(),
    });
  }),
];
