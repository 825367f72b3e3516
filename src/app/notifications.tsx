/*
 * Lists the user's notifications page by page, with the important ones first within each page.
 * Pressing an unread one marks it as read on the service.
 */
import { apiPath, createQueries, createWrites, usePaginatedQuery, useUserPreferences } from '@/data';
import { Text } from '@/design-system';
import { isImportantNotification } from '@/domain';
import { Badge, PagedList, RecordCard } from '@/ui';

type UserNotification = { id: string; type: string; title: string; body?: string; readAt?: string };

/**
 * Used for the request and for working out an item's page below, so both have to change together.
 */
const PAGE_SIZE = 50;

const options = { skipTenantHeaders: true };
const latest = createQueries('notifications:').list<UserNotification>('notifications', {
  ...options,
  query: { pageSize: PAGE_SIZE },
});

/**
 * Sends an empty change, as the path says it all. A failure is swallowed here, so the caller need
 * not handle it.
 */
const markAsRead = (id: string) =>
  createWrites('notifications:')
    .patch(apiPath`notifications/${id}/read`, {}, options)
    // It stays marked as new, and the next press tries again.
    .catch(() => {});

export default function NotificationsScreen() {
  const notifications = usePaginatedQuery(latest);
  const { importantNotificationTypes } = useUserPreferences().preferences;
  const isImportant = ({ type }: UserNotification) =>
    isImportantNotification(type, importantNotificationTypes);

  // What is important comes first, but only within its page: a page that arrives must not move those before it.
  const place = new Map(
    notifications.items.map((item, index) => [
      item,
      2 * Math.floor(index / PAGE_SIZE) + Number(!isImportant(item)),
    ]),
  );
  // Sorts a copy by twice the page number, plus 1 for what is not important. With 50 to a page,
  // item 3 gets 0 if important and 1 if not, and item 60 gets 2 or 3, so it cannot pass the first
  // page. Items of equal place keep their order, because the sort is stable.
  const items = [...notifications.items].sort((a, b) => (place.get(a) ?? 0) - (place.get(b) ?? 0));

  return (
    <PagedList
      query={{ ...notifications, items }}
      loadingLabel="Bildirimler hazırlanıyor"
      empty={{ title: 'Bildirim yok', description: 'Yeni bildirimler burada listelenecek.' }}
      testID="notifications"
    >
      {(notification) => {
        // A read notification has neither the badge nor a press handler.
        const { id, title, body, readAt } = notification;
        return (
          <RecordCard
            title={
              <>
                {isImportant(notification) && <Text aria-label="Önemli">⭐ </Text>}
                {title}
              </>
            }
            badge={!readAt && <Badge label="Yeni" tone="info" />}
            lines={[body]}
            onPress={readAt ? undefined : () => markAsRead(id)}
          />
        );
      }}
    </PagedList>
  );
}
