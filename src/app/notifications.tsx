import {
  apiClient,
  apiPath,
  createQueries,
  invalidateQueries,
  pageOf,
  useQuery,
  useUserPreferences,
} from '@/data';
import { Text } from '@/design-system';
import { isImportantNotification } from '@/domain';
import { Badge, QueryScreen, RecordCard } from '@/ui';

type UserNotification = { id: string; type: string; title: string; body?: string; readAt?: string | null };

const options = { skipTenantHeaders: true };
const family = 'notifications:';
const notificationList = createQueries(family).list<UserNotification>('notifications', {
  ...options,
  query: { pageSize: 50 },
});

const markAsRead = (id: string) =>
  apiClient.patch(apiPath`notifications/${id}/read`, {}, options).then(
    () => invalidateQueries(family),
    // It stays marked as new, and the next press tries again.
    () => {},
  );

export default function NotificationsScreen() {
  const notifications = useQuery({ ...pageOf(notificationList), staleMs: 0 });
  const { importantNotificationTypes } = useUserPreferences().preferences;
  const isImportant = ({ type }: UserNotification) =>
    isImportantNotification(type, importantNotificationTypes);

  return (
    <QueryScreen
      query={notifications}
      loadingLabel="Bildirimler hazırlanıyor"
      empty={{ title: 'Bildirim yok', description: 'Yeni bildirimler burada listelenecek.' }}
      testID="notifications"
    >
      {({ items }) =>
        [...items]
          .sort((a, b) => Number(isImportant(b)) - Number(isImportant(a)))
          .map((notification) => {
            const { id, title, body, readAt } = notification;
            return (
              <RecordCard
                key={id}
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
          })
      }
    </QueryScreen>
  );
}
