/*
 * Lists the regular collection plans as cards and, for users who may transact, offers to add, run,
 * edit and delete them. Adding and editing lead to the same form screen, while running happens in
 * place. All cards share one action state, so a run on one plan holds back running and deleting on
 * the others. Deleting takes two steps: the card only remembers the plan, and the dialog at the
 * end of the screen does the work.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { PAYMENT_LINK_STATUS_LABELS, RECURRING_FREQUENCY_LABELS, SUBSCRIPTION_SEND_LABELS } from '@/domain';
import { type PaymentSubscription, paymentSubscriptions } from '@/features/collections/collections-api';
import {
  type Actions,
  Button,
  ConfirmAction,
  date,
  Explanation,
  Highlight,
  joinSentences,
  joinTexts,
  Muted,
  money,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  StatusBadge,
  useAction,
} from '@/ui';

export default function PaymentSubscriptionsScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  // Decides on the footer button, the actions of the cards and the hint in the empty list
  // together, so that the hint doesn't point to a button that isn't there.
  const mayTransact = can(Permission.CASH_TRANSACT);
  const plans = useQuery(paymentSubscriptions.list());
  // Holds the id of the plan that is being run, or null when none is. The cards compare it with
  // their own id to show progress.
  const { busy, run } = useAction();
  // The plan waiting for confirmation. Undefined means that no dialog is mounted, and closing the
  // dialog sets it back.
  const [deleted, setDeleted] = useState<PaymentSubscription>();

  // Called without an id, it opens the form screen empty for a new plan.
  const edit = (id?: string) =>
    router.push({ pathname: '/finance/payment-subscriptions/edit', params: { id } });
  // The plan's id is passed twice: as the key that busy will hold and as the plan to run.
  const sendNow = (id: string) =>
    run(id, () => paymentSubscriptions.run(id), {
      // What the service tells about the delivery follows the fixed sentence, since making the
      // link and sending it are separate results.
      success: ({ delivery }) => joinSentences('Ödeme linki oluşturuldu.', delivery),
      fallback: 'Çalıştırılamadı.',
    });

  return (
    <Screen
      {...pullToRefresh(plans)}
      footer={mayTransact && <Button label="Yeni düzenli tahsilat" onPress={() => edit()} />}
      testID="payment-subscriptions"
    >
      <Explanation>
        Tarihi gelince kartla ödeme linki oluşturulur, seçtiğiniz kanaldan müşteriye gönderilir; ödeme gelince
        tahsilat otomatik işlenir.
      </Explanation>
      <QueryView
        query={plans}
        empty={{
          title: 'Düzenli tahsilat yok',
          description: mayTransact ? 'Aşağıdaki düğmeyle ilk planı oluşturun.' : undefined,
        }}
      >
        {(list) =>
          list.map((plan) => (
            <PlanCard
              key={plan.id}
              plan={plan}
              actions={
                mayTransact
                  ? [
                      {
                        label: 'Şimdi gönder',
                        busy: busy === plan.id,
                        disabled: !plan.isActive || busy !== null,
                        // Disabled for a stopped plan as well as during another run.
                        onPress: () => sendNow(plan.id),
                      },
                      { label: 'Düzenle', onPress: () => edit(plan.id) },
                      {
                        label: 'Sil',
                        destructive: true,
                        disabled: busy !== null,
                        // Nothing is deleted yet; the request goes out when the dialog is
                        // confirmed.
                        onPress: () => setDeleted(plan),
                      },
                    ]
                  : []
              }
            />
          ))
        }
      </QueryView>
      {deleted && (
        <ConfirmAction
          visible
          title="Plan silinsin mi?"
          description="Daha önce gönderilen linkler ve alınan ödemeler olduğu gibi kalır."
          confirmLabel="Sil"
          destructive
          action={() => paymentSubscriptions.remove(deleted.id)}
          success="Plan silindi."
          fallback="Silinemedi."
          onClose={() => setDeleted(undefined)}
        />
      )}
    </Screen>
  );
}

/**
 * The caller decides on the actions; a user who may only look gets an empty list. A stopped plan
 * says so in place of its next date, which would suggest a collection that isn't due.
 */
function PlanCard({ plan, actions }: { plan: PaymentSubscription; actions: Actions }) {
  const { name, currentAccount, frequency, amount, currency, nextRunDate, isActive, sendVia } = plan;
  // With 3 periods paid out of 5 runs the line reads '3 / 5'. The last link and the last error are
  // left out of the card while there are none. The error is an element within an array, hence its
  // key.
  const { paidCount, runCount, lastLink, lastError } = plan;
  return (
    <RecordCard
      title={name}
      amount={money(amount, currency)}
      badge={
        <StatusBadge label={isActive ? 'Etkin' : 'Durduruldu'} tone={isActive ? 'success' : 'neutral'} />
      }
      lines={[
        joinTexts(currentAccount.name, RECURRING_FREQUENCY_LABELS[frequency]),
        joinTexts(
          isActive ? `Sonraki: ${date(nextRunDate)}` : 'Durduruldu',
          SUBSCRIPTION_SEND_LABELS[sendVia],
        ),
        joinTexts(
          `Ödenen dönem ${paidCount} / ${runCount}`,
          lastLink && `son link: ${PAYMENT_LINK_STATUS_LABELS[lastLink.status]}`,
        ),
        lastError && (
          <Muted key="error">
            <Highlight error>{lastError}</Highlight>
          </Muted>
        ),
      ]}
      actions={actions}
    />
  );
}
