/*
 * Lists the messaging conversations of the connected channels and leads from each to its thread.
 * The card passes on what identifies the conversation, along with the name it has settled on, as
 * route parameters.
 */
import { useRouter } from 'expo-router';
import { useQuery } from '@/data';
import { StyleSheet, Text, useAccent, View } from '@/design-system';
import { MESSAGING_PROVIDER_INFO } from '@/domain';
import { engagementApi, type MessagingConversation } from '@/features/crm/engagement-api';
import { dateTime, joinTexts, kitStyles, QueryScreen, RecordCard } from '@/ui';

export default function InboxScreen() {
  const conversations = useQuery(engagementApi.conversations());
  // The key joins account and contact, so the same contact id under two accounts still gives two
  // distinct cards.
  return (
    <QueryScreen
      query={conversations}
      empty={{
        title: 'Henüz mesaj yok',
        description:
          'WhatsApp, Messenger veya Instagram hesabınızı Ayarlar › Mesajlaşma Kanalları’nda bağlayın.',
      }}
      testID="inbox"
    >
      {(list) =>
        list.map((conversation) => (
          <ConversationCard
            key={`${conversation.accountId} ${conversation.contactId}`}
            conversation={conversation}
          />
        ))
      }
    </QueryScreen>
  );
}

function ConversationCard({ conversation }: { conversation: MessagingConversation }) {
  const router = useRouter();
  const { fill } = useAccent();
  const { accountId, contactId, contactName, currentAccount, provider, unread, lastAt, lastMessage } =
    conversation;
  // The linked account's name goes first, then the contact's, then the bare id. An empty name is
  // skipped like a missing one, which ?? wouldn't do.
  const name = currentAccount?.name || contactName || contactId;
  const params = { accountId, contactId, title: name, currentAccountId: currentAccount?.id ?? '' };
  // The dot is hidden from screen readers; the count in the title tells them the same. The thread
  // gets the name without that count.
  return (
    <RecordCard
      title={unread > 0 ? `${name} (${unread})` : name}
      badge={unread > 0 && <View aria-hidden style={[styles.unread, { backgroundColor: fill }]} />}
      lines={[
        joinTexts(MESSAGING_PROVIDER_INFO[provider].label, dateTime(lastAt)),
        <Text key="message" numberOfLines={2} style={kitStyles.muted}>
          {lastMessage}
        </Text>,
      ]}
      onPress={() => router.push({ pathname: '/crm/thread', params })}
    />
  );
}

const styles = StyleSheet.create({
  unread: { borderRadius: 5, height: 10, width: 10 },
});
