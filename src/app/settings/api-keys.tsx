import { useState } from 'react';
import { mobileEnv, useQuery } from '@/data';
import { Text } from '@/design-system';
import { shareText } from '@/devices/share';
import { API_KEY_PREFIX } from '@/domain';
import { API_KEY_KEYS, type ApiKey, apiKeys, type CreatedApiKey } from '@/features/access/access-api';
import { ApiKeySheet, FIRST_CHOICE } from '@/features/access/api-key-sheet';
import {
  Button,
  ButtonRow,
  ConfirmAction,
  CrudScreen,
  date,
  dateTime,
  Explanation,
  joinTexts,
  kit,
  Muted,
  Notice,
  Panel,
  RecordCard,
  StatusBadge,
  useAction,
} from '@/ui';

const EXAMPLE = `curl -H "X-Api-Key: ${API_KEY_PREFIX}…" "${mobileEnv.apiUrl}/products?pageSize=50"`;

export default function ApiKeysScreen() {
  // Lies nowhere else, and is gone with the screen.
  const [created, setCreated] = useState<CreatedApiKey>();
  const [choice, setChoice] = useState(FIRST_CHOICE);
  return (
    <CrudScreen
      query={useQuery(apiKeys.list())}
      head={created && <NewKey created={created} onClose={() => setCreated(undefined)} />}
      header={
        <>
          <Explanation>
            E-ticaret siteniz, pazaryeri aracınız veya mali müşaviriniz Kelvora’e bu anahtarla bağlanır.
            Anahtar tek bir şirkete bağlıdır, yalnızca seçtiğiniz yetkileri kullanabilir ve oluşturan
            kullanıcı adına denetim kaydına yazılır.
          </Explanation>
          <Panel>
            <Muted>Adres</Muted>
            <Copyable text={mobileEnv.apiUrl} />
            <Copyable muted text={EXAMPLE} />
          </Panel>
        </>
      }
      empty={{ title: 'Henüz anahtar yok.' }}
      addLabel="Yeni anahtar"
      sheet={(_, onClose) => (
        <ApiKeySheet
          choice={choice}
          onCreated={(key, lastChoice) => {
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

const Copyable = ({ text, muted = false }: { text: string; muted?: boolean }) => (
  <Text selectable style={muted ? kit.muted : kit.strong}>
    {text}
  </Text>
);

function NewKey({ created: { name, key }, onClose }: { created: CreatedApiKey; onClose: () => void }) {
  const { run } = useAction();
  return (
    <Panel>
      <Notice tone="success">
        {`“${name}” anahtarı oluşturuldu. Bu anahtar bir daha gösterilmeyecek; şimdi kopyalayıp güvenli bir yere kaydedin.`}
      </Notice>
      <Copyable text={key} />
      <ButtonRow>
        <Button
          label="Paylaş / kopyala"
          variant="secondary"
          onPress={() => run('share', () => shareText(key), { pending: null })}
        />
        <Button label="Kapat" variant="secondary" onPress={onClose} />
      </ButtonRow>
    </Panel>
  );
}

function KeyCard({ apiKey }: { apiKey: ApiKey }) {
  const { id, name, prefix, permissions, createdByName, createdAt, lastUsedAt, expiresAt, revokedAt } =
    apiKey;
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
        dimmed={revokedAt !== null}
        actions={[!revokedAt && { label: 'İptal et', destructive: true, onPress: () => setAsking(true) }]}
      />
      <ConfirmAction
        visible={isAsking}
        title={`“${name}” anahtarı iptal edilsin mi?`}
        description="Bu anahtarı kullanan yazılımlar hemen erişimini kaybeder. Geri alınamaz."
        confirmLabel="İptal et"
        destructive
        action={() => apiKeys.revoke(id)}
        invalidate={[API_KEY_KEYS]}
        fallback="Anahtar iptal edilemedi."
        onClose={() => setAsking(false)}
      />
    </>
  );
}

function KeyState({ revokedAt, expiresAt }: Pick<ApiKey, 'revokedAt' | 'expiresAt'>) {
  if (revokedAt) return <StatusBadge label="iptal" tone="error" />;
  if (expiresAt && Date.parse(expiresAt) < Date.now()) {
    return <StatusBadge label="süresi doldu" tone="warning" />;
  }
  return <StatusBadge label="aktif" tone="success" />;
}
