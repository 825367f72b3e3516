/*
 * Shows one voucher as a card that opens to its lines, totals and actions. The parent decides
 * whether it is open, while the card itself holds whether the cancel dialog shows. Sharing the PDF
 * runs through `useAction`; cancelling goes through `UndoAction`, which collects the reason and
 * passes it to the API.
 */
import { useState } from 'react';
import { UndoAction } from '@/business/undo-action';
import { Permission, usePermissions } from '@/data';
import { shareFile } from '@/devices/share';
import { EXPENSE_VOUCHER_STATUS_LABELS } from '@/domain';
import {
  date,
  EnumBadge,
  joinTexts,
  KeyValue,
  money,
  Notice,
  percent,
  qty,
  RecordCard,
  ReportRow,
  useAction,
} from '@/ui';
import { type ExpenseVoucher, expenseVouchers } from './expense-vouchers-api';

type VoucherCardProps = { voucher: ExpenseVoucher; isOpen: boolean; onPress: () => void };

export function VoucherCard({ voucher, isOpen, onPress }: VoucherCardProps) {
  const { id, number, status, personName, documentDate, withholdingTotal, withholdingRate, netTotal } =
    voucher;
  const { can } = usePermissions();
  const { busy, run } = useAction();
  const [isCancelling, setCancelling] = useState(false);
  // The PDF is fetched before anything is shared, and a failure of either step rejects, so `run`
  // can report both with one fallback text.
  const sharePdf = async () => shareFile(`${number}.pdf`, await expenseVouchers.pdf(id));
  // Actions and details are there only while the card is open. The dialog depends on the status as
  // well as on `isCancelling`: as soon as the voucher arrives as cancelled it is gone, even if
  // nobody has closed it.
  return (
    <>
      <RecordCard
        title={joinTexts(number, personName)}
        amount={money(netTotal)}
        badge={
          <EnumBadge value={status} labels={EXPENSE_VOUCHER_STATUS_LABELS} tones={{ POSTED: 'success' }} />
        }
        lines={[
          joinTexts(date(documentDate), `stopaj ${money(withholdingTotal)} (${percent(withholdingRate)})`),
          isOpen && <VoucherDetails key="details" {...voucher} />,
        ]}
        name={number}
        onPress={onPress}
        actions={
          isOpen
            ? [
                {
                  label: 'PDF paylaş',
                  busy: busy === 'pdf',
                  onPress: () => run('pdf', sharePdf, { fallback: 'PDF oluşturulamadı.' }),
                },
                can(Permission.PURCHASE_POST) &&
                  status === 'POSTED' && {
                    label: 'Pusulayı iptal et',
                    destructive: true,
                    // Only opens the dialog; nothing is cancelled until a reason is confirmed
                    // there. The button needs both the posting permission and a voucher that is
                    // still POSTED, so a cancelled one can't be cancelled again.
                    onPress: () => setCancelling(true),
                  },
              ]
            : []
        }
      />
      {isCancelling && status === 'POSTED' && (
        <UndoAction
          title={`${number} iptal edilsin mi?`}
          undoing={voucher.undoing}
          confirmLabel="İptal et"
          reasonLabel="İptal nedeni"
          reasonMinLength={3}
          reasonMaxLength={300}
          action={(reason) => expenseVouchers.cancel(id, reason)}
          success={`${number} iptal edildi.`}
          onClose={() => setCancelling(false)}
        />
      )}
    </>
  );
}

/**
 * Gets the whole voucher as its props, since the card spreads it.
 */
function VoucherDetails(voucher: ExpenseVoucher) {
  // The settlement decides which account name is shown: the cash account for CASH, the current
  // account otherwise. A missing name leaves the text after the dash empty. A cancelled voucher
  // keeps its lines and amounts and gets a notice below them, with the reason if there is one.
  const { lines, grossTotal, netTotal, settlement, status, cancelReason } = voucher;
  return (
    <>
      {lines.map(({ productCode, description, quantity, unitPrice, amount }, index) => (
        <ReportRow
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines of an issued voucher never change
          key={index}
          title={joinTexts(productCode, description)}
          subtitle={`${qty(quantity)} × ${money(unitPrice)}`}
          amount={money(amount)}
        />
      ))}
      <KeyValue sum label="Brüt" value={money(grossTotal)} />
      <ReportRow
        strong
        title="Ödenen net"
        subtitle={
          settlement === 'CASH'
            ? `Peşin — ${voucher.cashAccountName ?? ''}`
            : `Cariye yazıldı — ${voucher.currentAccountName ?? ''}`
        }
        amount={money(netTotal)}
      />
      {status === 'CANCELLED' && (
        <Notice tone="error">{`İptal edildi${cancelReason ? `: ${cancelReason}` : ''}`}</Notice>
      )}
    </>
  );
}
