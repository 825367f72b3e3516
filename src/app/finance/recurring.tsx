/*
 * Lists the recurring invoices and lets users create the next one at once or pause and resume a
 * plan. Both actions share one action state keyed by plan id, so while one runs, the buttons of
 * all cards are disabled. Which permission counts is decided for each plan by the kind of its
 * template.
 */
import { useRouter } from 'expo-router';
import { entryOf, Permission, usePermissions, useQuery } from '@/data';
import { RECURRING_FREQUENCY_LABELS } from '@/domain';
import { type RecurringInvoice, recurringInvoices } from '@/features/trade/recurring-api';
import {
  date,
  Highlight,
  joinTexts,
  Muted,
  money,
  QueryList,
  RecordCard,
  StatusBadge,
  useAction,
} from '@/ui';

export default function RecurringInvoicesScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const { busy, run } = useAction();
  const list = useQuery(recurringInvoices.list());

  // The invoice is created as a draft, and the message names the number the service gave it.
  const createNext = ({ id }: RecurringInvoice) =>
    run(id, () => recurringInvoices.run(id), {
      success: ({ documentNumber }) => `${documentNumber} taslak olarak oluşturuldu.`,
      fallback: 'Fatura oluşturulamadı.',
    });
  // Reading and updating are one action: if the read fails, no update is sent and the same message
  // appears.
  const setActive = ({ id }: RecurringInvoice, isActive: boolean) =>
    run(
      id,
      async () => {
        // The service takes a plan whole, and may have moved its next date on meanwhile.
        const plan = await entryOf(recurringInvoices.list(), id).fetch({ fresh: true });
        // Taken from the plan just read, not from the card, whose next date may be old. Sending
        // the card's date could have a period invoiced again. Only isActive comes from the caller.
        const { name, frequency, nextRunDate, endDate, dueDays } = plan;
        await recurringInvoices.update(id, { name, frequency, nextRunDate, endDate, dueDays, isActive });
      },
      { fallback: 'Güncellenemedi.' },
    );

  return (
    <QueryList
      query={list}
      empty={{
        title: 'Tekrarlayan fatura yok',
        description: 'Kesinleşmiş bir faturayı web veya masaüstünde şablon yaparak başlayın.',
      }}
      testID="recurring-invoices"
    >
      {(plan) => {
        // Until a first document exists, the card has no line for it and can't be pressed.
        const { template, isActive, lastDocument, endDate } = plan;
        // Kinds other than a sales invoice ask for the purchasing permission. Without the right
        // one the card shows no buttons but can still be read.
        const mayManage = can(
          template.kind === 'SALES_INVOICE' ? Permission.SALES_MANAGE : Permission.PURCHASE_MANAGE,
        );
        return (
          <RecordCard
            title={plan.name}
            amount={money(template.grandTotal, template.currency)}
            badge={
              <StatusBadge
                label={isActive ? 'Aktif' : 'Duraklatıldı'}
                tone={isActive ? 'success' : 'neutral'}
              />
            }
            lines={[
              joinTexts(template.currentAccountName, RECURRING_FREQUENCY_LABELS[plan.frequency]),
              joinTexts(
                `Sonraki: ${date(plan.nextRunDate)}`,
                endDate && `bitiş ${date(endDate)}`,
                `${plan.runCount} kez`,
              ),
              plan.lastError && (
                <Muted key="error">
                  <Highlight error>{`Son hata: ${plan.lastError}`}</Highlight>
                </Muted>
              ),
              lastDocument && `Son belge ${lastDocument.documentNumber}`,
            ]}
            onPress={lastDocument ? () => router.push(`/finance/trade/${lastDocument.id}`) : undefined}
            actions={[
              mayManage && {
                label: 'Şimdi oluştur',
                busy: busy === plan.id,
                disabled: !isActive || busy !== null,
                // Allowed only for an active plan, whereas pausing and resuming must work in both
                // states.
                onPress: () => void createNext(plan),
              },
              mayManage && {
                label: isActive ? 'Duraklat' : 'Devam ettir',
                disabled: busy !== null,
                // Asks for the opposite of what the card shows, which is also what its label says.
                onPress: () => void setActive(plan, !isActive),
              },
            ]}
          />
        );
      }}
    </QueryList>
  );
}
