/*
 * Shows the loyalty points of an account: the balance, its worth in money and the history of
 * movements. Users who may update accounts can also turn points into credit while the program is
 * enabled. Balance and history stay visible when the program is off, with a note that says so.
 */
import { useLocalSearchParams } from 'expo-router';
import { Permission, usePermissions, useQuery } from '@/data';
import { LOYALTY_TYPE_LABELS, loyaltyRedeemRequestSchema } from '@/domain';
import { type LoyaltyAccount, loyalty } from '@/features/current-accounts/customer-api';
import {
  date,
  FormPanel,
  Highlight,
  joinTexts,
  KeyValue,
  KeyValues,
  Muted,
  money,
  Panel,
  QueryScreen,
  qty,
  RecordCard,
  SectionTitle,
  useForm,
  WholeNumberField,
} from '@/ui';

export default function LoyaltyAccountScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const { can } = usePermissions();
  const account = useQuery(loyalty.get(id));
  // In the history, id names the movement and hides the account's id from the route; the redeem
  // panel sits outside that callback and gets the account's. Gains get an explicit plus sign, so
  // 50 is written as +50 and shown as a success. Zero has no sign and shares that tone, while
  // negative points are shown as an error.
  return (
    <QueryScreen query={account} testID="loyalty-account">
      {({ settings, balance, value, earned, redeemed, transactions }) => (
        <>
          {!settings.enabled && <Muted>Sadakat programı kapalı (web’de Ayarlar › Sadakat Programı).</Muted>}
          <Panel>
            <KeyValue label="Puan bakiyesi" value={qty(balance, 'puan')} emphasize />
            <KeyValues
              values={{
                'TL karşılığı': money(value),
                'Kazanılan / kullanılan': `${qty(earned)} / ${qty(redeemed)}`,
              }}
            />
          </Panel>
          {settings.enabled && can(Permission.CURRENT_ACCOUNT_UPDATE) && (
            <RedeemPanel accountId={id} settings={settings} />
          )}
          <SectionTitle>Hareketler</SectionTitle>
          {transactions.length === 0 && <Muted>Hareket yok.</Muted>}
          {transactions.map(({ id, type, note, createdAt, points }) => (
            <RecordCard
              key={id}
              title={joinTexts(LOYALTY_TYPE_LABELS[type], note)}
              amount={
                <Highlight success={points >= 0} error={points < 0}>
                  {`${points > 0 ? '+' : ''}${qty(points)}`}
                </Highlight>
              }
              lines={[date(createdAt)]}
            />
          ))}
        </>
      )}
    </QueryScreen>
  );
}

/**
 * The type of the settings is taken from the account's, so the two can't come to differ.
 */
type RedeemPanelProps = { accountId: string; settings: LoyaltyAccount['settings'] };

/** Turns points into a credit on the account. */
function RedeemPanel({ accountId, settings }: RedeemPanelProps) {
  // There is no mapping to a request because the only form value, points, already has the shape
  // the request needs. The account's id is not part of it and is passed beside it.
  const form = useForm({
    initialValues: { points: 0 },
    schema: loyaltyRedeemRequestSchema,
    submit: (request) => loyalty.redeem(accountId, request),
    clearOnSave: true,
    success: 'Puan cari alacağına çevrildi.',
    fallback: 'Puan kullanılamadı.',
  });
  const { points } = form.values;
  // The hint converts the points while they are typed: 200 points at a value of 0.05 show as 10 in
  // credit. Saving becomes possible above zero points, and the label shows the minimum from the
  // settings.
  return (
    <FormPanel title="Puan kullan" form={form} saveLabel="Puanı kullan" canSave={points > 0}>
      <WholeNumberField
        label={`Puan (en az ${settings.minRedeemPoints})`}
        hint={`= ${money(points * settings.pointValue)} cari alacak`}
        {...form.field('points')}
      />
    </FormPanel>
  );
}
