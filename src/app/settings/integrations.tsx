/*
 * Offers the user's calendar subscription link and, to those who may update settings, the list of
 * webhooks. The two parts load through separate queries, and pull-to-refresh covers both. Cards
 * for the link and for the webhooks run their own actions and keep their own busy state, so work
 * on one webhook does not block the rest. Webhooks can be tested and switched here, but not added.
 */
import { openAddress } from '@/business/contact';
import { Permission, usePermissions, useQuery } from '@/data';
import { shareText } from '@/devices/share';
import { WEBHOOK_EVENT_LABELS } from '@/domain';
import {
  type CalendarFeed,
  calendarFeed,
  type WebhookEndpoint,
  webhooks,
} from '@/features/integrations/integrations-api';
import {
  Button,
  ButtonRow,
  dateTime,
  joinTexts,
  Muted,
  Panel,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  SectionTitle,
  SelectableText,
  StatusBadge,
  showError,
  useAction,
} from '@/ui';

export default function IntegrationsScreen() {
  const mayManage = usePermissions().can(Permission.SETTINGS_UPDATE);
  const feed = useQuery(calendarFeed.get());
  // Without the permission the list is not requested, matching the section below that is then not
  // rendered.
  const endpoints = useQuery(webhooks.list(), { enabled: mayManage });
  return (
    <Screen {...pullToRefresh(feed, endpoints)} testID="integrations">
      <SectionTitle>Takvim aboneliği</SectionTitle>
      <Muted>
        Size atanmış görevler, hatırlatıcılar ve saha ziyaretleri Google, Outlook ya da iPhone takviminizde
        görünür.
      </Muted>
      <QueryView query={feed}>{(link) => <CalendarLink link={link} />}</QueryView>
      {mayManage && (
        <>
          <SectionTitle>Webhook’lar</SectionTitle>
          <Muted>Yeni webhook eklemek için web panelinde Ayarlar › Webhook ve Takvim’i kullanın.</Muted>
          <QueryView query={endpoints} empty={{ title: 'Webhook yok.' }}>
            {(list) => list.map((endpoint) => <WebhookCard key={endpoint.id} endpoint={endpoint} />)}
          </QueryView>
        </>
      )}
    </Screen>
  );
}

function CalendarLink({ link }: { link: CalendarFeed | null }) {
  const { busy, run } = useAction();
  // Serves both the first link and its replacement, which is why it is defined before the early
  // return.
  const renew = () =>
    run('renew', calendarFeed.renew, {
      fallback: 'Bağlantı oluşturulamadı.',
    });
  // Covers a missing feed as well as a feed without an address; past this point there is a url to
  // show and share.
  if (!link?.url) return <Button label="Takvim bağlantısı oluştur" loading={busy !== null} onPress={renew} />;

  // Adding to the calendar prefers webcalUrl and falls back to url when that is empty, whereas
  // sharing uses url.
  const { url, webcalUrl, lastFetchedAt } = link;
  const share = () => shareText(url).catch(() => showError('Bağlantı paylaşılamadı.'));
  return (
    <Panel>
      <SelectableText small>{url}</SelectableText>
      <Button label="Takvime ekle" onPress={() => openAddress(webcalUrl || url)} />
      <ButtonRow>
        <Button label="Paylaş" variant="secondary" onPress={share} />
        <Button label="Yeni bağlantı" variant="secondary" loading={busy !== null} onPress={renew} />
      </ButtonRow>
      <Muted>{`Son çekilme: ${dateTime(lastFetchedAt)}`}</Muted>
    </Panel>
  );
}

function WebhookCard({ endpoint }: { endpoint: WebhookEndpoint }) {
  const { id, url, events, isActive } = endpoint;
  const { busy, run } = useAction();
  const test = async () => {
    // A test can complete and still report that delivery failed. The success text is then withheld
    // by returning undefined, and the error below is shown instead, so the user does not see both.
    const answer = await run('test', () => webhooks.test(id), {
      success: (answer) => (answer?.lastStatus === 'FAILED' ? undefined : 'Deneme gönderildi.'),
    });
    // The optional chaining lets a missing answer pass without this message, which is meant for a
    // delivery reported as failed.
    if (answer?.lastStatus === 'FAILED') showError('Deneme gönderildi ancak adrese ulaşmadı.');
  };
  const toggle = () => run('toggle', () => webhooks.setActive(id, !isActive));
  return (
    <RecordCard
      title={url}
      badge={<WebhookBadge {...endpoint} />}
      lines={[joinTexts(...events.map((event) => WEBHOOK_EVENT_LABELS[event]))]}
      actions={[
        { label: 'Deneme gönder', busy: busy === 'test', onPress: test },
        { label: isActive ? 'Kapat' : 'Aç', busy: busy === 'toggle', onPress: toggle },
      ]}
    />
  );
}

/**
 * The order matters: a switched-off webhook reads as closed even if its last delivery failed. An
 * active one with any status but FAILED, including none yet, reads as open.
 */
function WebhookBadge({ isActive, lastStatus }: WebhookEndpoint) {
  if (!isActive) return <StatusBadge label="Kapalı" tone="neutral" />;
  if (lastStatus === 'FAILED') return <StatusBadge label="Hata" tone="error" />;
  return <StatusBadge label="Açık" tone="success" />;
}
