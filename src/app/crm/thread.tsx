/*
 * Shows one contact's messages, with a reply box below them for users who hold CRM_MANAGE. The
 * route parameters feed both halves: the account and contact select the messages to read, and the
 * same pair addresses the reply. Once messages have loaded, the cached conversation lists are
 * invalidated, so their unread marks are fetched anew.
 */
import { Stack, useLocalSearchParams } from 'expo-router';
import { useEffect } from 'react';
import { invalidateQueries, Permission, usePermissions, useQuery } from '@/data';
import { FlatList, RefreshControl, StyleSheet, Text, useAccent, View } from '@/design-system';
import { sendMessagingMessageRequestSchema } from '@/domain';
import { engagementApi, type MessagingMessage } from '@/features/crm/engagement-api';
import {
  Button,
  dateTime,
  FormBody,
  FormError,
  Highlight,
  kitStyles,
  Muted,
  pullsToRefresh,
  pullToRefresh,
  QueryView,
  RefreshButton,
  Screen,
  s,
  TextField,
  theme,
  useForm,
  useFormGuard,
} from '@/ui';

type Params = { accountId: string; contactId: string; title: string; currentAccountId: string };

export default function ThreadScreen() {
  const params = useLocalSearchParams<Params>();
  const { accountId, contactId, title } = params;
  const { can } = usePermissions();
  const messages = useQuery(engagementApi.thread(accountId, contactId));
  const count = messages.data?.length;

  // Runs again only when the number of messages changes. The count is undefined until the first
  // load, which is why the check is against undefined and not falsiness: an empty thread counts 0
  // and still invalidates.
  useEffect(() => {
    if (count === undefined) return;
    // What has been read here no longer counts as unread there.
    invalidateQueries('eng:conversations:');
  }, [count]);

  // The screen must not scroll itself, since the list inside does. That list is inverted, so its
  // first item is drawn at the bottom and its footer, the refresh button, at the top. toReversed
  // returns a copy, which leaves the array held by the query in its own order.
  return (
    <Screen scroll={false} footer={can(Permission.CRM_MANAGE) && <Reply {...params} />} testID="thread">
      <Stack.Screen options={{ title: title || 'Konuşma' }} />
      <QueryView query={messages}>
        {(list) => (
          // Begins at the newest message, and draws only those around the visible ones.
          <FlatList
            inverted
            data={list.toReversed()}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => <Message message={item} />}
            refreshControl={pullsToRefresh ? <RefreshControl {...pullToRefresh(messages)} /> : undefined}
            ListFooterComponent={<RefreshButton {...pullToRefresh(messages)} />}
            contentContainerStyle={kitStyles.screenContent}
          />
        )}
      </QueryView>
    </Screen>
  );
}

/**
 * Only the direction 'OUT' puts a message on the user's side; whatever else comes is drawn on the
 * other. A failed message adds its error after a colon when there is one, and otherwise ends at
 * "gönderilemedi".
 */
function Message({ message }: { message: MessagingMessage }) {
  const { direction, body, createdAt, hasFailed, error } = message;
  const { fill } = useAccent();
  const isOwn = direction === 'OUT';
  return (
    <View style={[styles.message, isOwn && styles.ownMessage]}>
      <View style={[styles.bubble, isOwn && { backgroundColor: fill, borderColor: fill }]}>
        <Text style={[kitStyles.body, isOwn && styles.ownText]}>{body}</Text>
      </View>
      <Muted>
        {hasFailed ? (
          <Highlight error>{`${dateTime(createdAt)} · gönderilemedi${error ? `: ${error}` : ''}`}</Highlight>
        ) : (
          dateTime(createdAt)
        )}
      </Muted>
    </View>
  );
}

function Reply({ accountId, contactId, currentAccountId }: Params) {
  const form = useForm({
    initialValues: { body: '' },
    schema: sendMessagingMessageRequestSchema,
    // The user types only the body; the rest comes from the route, with the contact's id as the
    // recipient.
    toRequest: ({ body }) => ({
      accountId,
      to: contactId,
      body,
      currentAccountId,
    }),
    submit: engagementApi.send,
    clearOnSave: true,
    pending: null,
    fallback: 'Mesaj gönderilemedi.',
  });
  useFormGuard(form);
  return (
    <>
      <FormError form={form} />
      <FormBody form={form}>
        <TextField label="Yanıt" multiline short {...form.field('body')} />
      </FormBody>
      <Button
        label="Gönder"
        loading={form.busy}
        disabled={form.values.body.trim() === ''}
        onPress={form.save}
      />
    </>
  );
}

/**
 * The accent colour of the user's own bubbles is missing here because it comes from a hook and is
 * known only while rendering.
 */
const styles = StyleSheet.create({
  message: { alignItems: 'flex-start', alignSelf: 'flex-start', gap: 2, maxWidth: '85%' },
  ownMessage: { alignItems: 'flex-end', alignSelf: 'flex-end' },
  bubble: {
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderRadius: 16,
    borderWidth: 1,
    paddingHorizontal: s.md,
    paddingVertical: s.sm,
  },
  ownText: { color: theme.textOnBrand },
});
