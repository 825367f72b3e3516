/*
 * Lists the API keys and lets the user create and revoke them. The sheet hands a new key up to the
 * screen, which shows its secret in the head until it is closed; the list rows show just a prefix.
 * Each card keeps its own confirmation for revoking and works out a state badge from the key's
 * dates.
 */
import { useState } from 'react';
import { ShownOnce } from '@/business/shown-once';
import { mobileEnv, useQuery } from '@/data';
import { API_KEY_PREFIX } from '@/domain';
import { type ApiKey, apiKeys, type CreatedApiKey, hasExpired } from '@/features/access/access-api';
import { ApiKeySheet, FIRST_CHOICE } from '@/features/access/api-key-sheet';
import {
  ConfirmAction,
  CrudScreen,
  date,
  dateTime,
  Explanation,
  joinTexts,
  Muted,
  Notice,
  Panel,
  RecordCard,
  SelectableText,
  StatusBadge,
} from '@/ui';

/**
 * Built from the prefix and an ellipsis, so the sample call never holds a real key.
 */
const EXAMPLE = `curl -H "X-Api-Key: ${API_KEY_PREFIX}…" "${mobileEnv.apiUrl}/products?pageSize=50"`;

export default function ApiKeysScreen() {
  // Lies nowhere else, and is gone with the screen.
  const [created, setCreated] = useState<CreatedApiKey>();
  // Kept here so that a choice outlives the sheet: what onCreated hands back is passed to the next
  // one.
  const [choice, setChoice] = useState(FIRST_CHOICE);
  return (
    <CrudScreen
      query={useQuery(apiKeys.list())}
      head={
        created && (
          <ShownOnce secret={created.key} onClose={() => setCreated(undefined)}>
            <Notice tone="success">
              {`“${created.name}” anahtarı oluşturuldu. Bu anahtar bir daha gösterilmeyecek; şimdi kopyalayıp güvenli bir yere kaydedin.`}
            </Notice>
          </ShownOnce>
        )
      }
      header={
        <>
          <Explanation>
            E-ticaret siteniz, pazaryeri aracınız veya mali müşaviriniz Kelvora’ya bu anahtarla bağlanır.
            Anahtar tek bir şirkete bağlıdır, yalnızca seçtiğiniz yetkileri kullanabilir ve oluşturan
            kullanıcı adına denetim kaydına yazılır.
          </Explanation>
          <Panel>
            <Muted>Adres</Muted>
            <SelectableText>{mobileEnv.apiUrl}</SelectableText>
            <SelectableText small>{EXAMPLE}</SelectableText>
          </Panel>
        </>
      }
      empty={{ title: 'Henüz anahtar yok.' }}
      addLabel="Yeni anahtar"
      sheet={(_, onClose) => (
        <ApiKeySheet
          choice={choice}
          onCreated={(key, lastChoice) => {
            // A second key created before the first is closed takes its place in the head.
            setCreated(key);
            setChoice(lastChoice);
          }}
          onClose={onClose}
        />
      )}
      testID="api-keys"
    >
      {(apiKey) => <KeyCard apiKey={apiKey} />}
    </CrudScreen>
  );
}

/**
 * A revoked key that is still listed is dimmed and loses its expiry date and its action. An
 * expired key that was not revoked can still be revoked.
 */
function KeyCard({ apiKey }: { apiKey: ApiKey }) {
  const { id, name, prefix, permissions, createdByName, createdAt, lastUsedAt, expiresAt, revokedAt } =
    apiKey;
  // Pressing the action only opens the question; revoke is called from the confirmation.
  const [isAsking, setAsking] = useState(false);
  return (
    <>
      <RecordCard
        title={name}
        badge={<KeyState {...apiKey} />}
        lines={[
          `${prefix}_…`,
          joinTexts(
            createdByName,
            date(createdAt),
            `${permissions.length} yetki`,
            `son kullanım ${dateTime(lastUsedAt)}`,
            expiresAt && !revokedAt && `${date(expiresAt)} tarihine kadar`,
          ),
        ]}
        dimmed={Boolean(revokedAt)}
        actions={[!revokedAt && { label: 'İptal et', destructive: true, onPress: () => setAsking(true) }]}
      />
      <ConfirmAction
        visible={isAsking}
        title={`“${name}” anahtarı iptal edilsin mi?`}
        description="Bu anahtarı kullanan yazılımlar hemen erişimini kaybeder. Geri alınamaz."
        confirmLabel="İptal et"
        destructive
        action={() => apiKeys.revoke(id)}
        fallback="Anahtar iptal edilemedi."
        onClose={() => setAsking(false)}
      />
    </>
  );
}

/**
 * Revocation is tested first, so a key both revoked and expired reads 'iptal'. A key without
 * expiresAt skips the second test and counts as active.
 */
function KeyState({ revokedAt, expiresAt }: Pick<ApiKey, 'revokedAt' | 'expiresAt'>) {
  if (revokedAt) return <StatusBadge label="iptal" tone="error" />;
  if (expiresAt && hasExpired(expiresAt)) {
    return <StatusBadge label="süresi doldu" tone="warning" />;
  }
  return <StatusBadge label="aktif" tone="success" />;
}
