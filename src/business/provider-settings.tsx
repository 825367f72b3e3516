import type { ReactNode } from 'react';
import { type Provider, providers } from '@/data';
import {
  Button,
  dateTime,
  type Form,
  FormScreen,
  KeyValues,
  Muted,
  Notice,
  Panel,
  Screen,
  Toggle,
  useAction,
} from '@/ui';

type ProviderScreenProps = {
  provider: Provider;
  head?: ReactNode;
  /** Says what the provider is for, and where its settings come from. */
  about: string;
  /** Names the switch that turns the provider on and off. */
  switchLabel: string;
};

type ProviderFormProps<Values> = ProviderScreenProps & {
  form: Form<Values>;
  /** Tries the settings once some are stored. */
  test: ReactNode;
  /** The fields. */
  children: ReactNode;
  testID?: string;
};

/** The settings of a provider, with how their last test went, and the next one. */
export function ProviderForm<Values extends { isActive: boolean }>({
  provider,
  head,
  about,
  switchLabel,
  form,
  test,
  children,
  testID,
}: ProviderFormProps<Values>) {
  return (
    <FormScreen form={form} head={head} stayOpen testID={testID}>
      <Muted>{about}</Muted>
      <Panel>
        {children}
        <Toggle
          label={switchLabel}
          value={form.values.isActive}
          onChange={(isActive) => form.setValues((values) => ({ ...values, isActive }))}
        />
      </Panel>
      <LastTest provider={provider} />
      {provider.configured && test}
    </FormScreen>
  );
}

type StoredProviderProps = ProviderScreenProps & { values: Record<string, ReactNode> };

/** The same for those who may not change it. */
export const StoredProvider = ({ provider, head, about, switchLabel, values }: StoredProviderProps) => (
  <Screen head={head}>
    <Muted>{about}</Muted>
    <Panel>
      <KeyValues values={{ ...values, [switchLabel]: provider.isActive ? 'Evet' : 'Hayır' }} />
    </Panel>
    <LastTest provider={provider} />
  </Screen>
);

function LastTest({ provider: { lastError, lastTestAt } }: { provider: Provider }) {
  if (lastError) return <Notice tone="error">{`Son deneme hatası: ${lastError}`}</Notice>;
  return lastTestAt && <Notice tone="success">{`Son deneme başarılı: ${dateTime(lastTestAt)}`}</Notice>;
}

type ProviderTestProps = {
  kind: keyof typeof providers;
  label: string;
  /** Whom the test writes to, where it writes. */
  to?: string;
  success: string;
};

/** Tries a provider with the settings as they are stored. */
export function ProviderTest({ kind, label, to, success }: ProviderTestProps) {
  const { busy, run } = useAction();
  const test = () =>
    run('test', () => providers[kind].test({ to }), {
      success,
      fallback: 'Deneme başarısız.',
    });
  return (
    <Button
      label={label}
      variant="secondary"
      disabled={to?.trim() === ''}
      loading={busy !== null}
      onPress={test}
    />
  );
}
