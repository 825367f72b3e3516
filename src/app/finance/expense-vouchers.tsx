/*
 * Shows expense vouchers as a list, a withholding summary, or the form for a new voucher. The form
 * wins over both views and is governed by the address, while the view and the opened voucher are
 * local state. The same head stands above all three, so the view can be switched even while the
 * form is up. A voucher that has just been issued is the one opened in the list afterwards.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { expenseVouchers } from '@/features/expense-vouchers/expense-vouchers-api';
import { VoucherCard } from '@/features/expense-vouchers/voucher-card';
import { VoucherForm } from '@/features/expense-vouchers/voucher-form';
import { WithholdingSummary } from '@/features/expense-vouchers/withholding-summary';
import { Button, ChoiceChips, Explanation, pullToRefresh, QueryList, Screen } from '@/ui';

const VIEWS = { VOUCHERS: 'Pusulalar', WITHHOLDING: 'Stopaj özeti' };

export default function ExpenseVouchersScreen() {
  const { can } = usePermissions();
  const [view, setView] = useState<keyof typeof VIEWS>('VOUCHERS');
  // Stands in the address, by which a half-filled form is found again.
  const { id, issuing } = useLocalSearchParams<{ id?: string; issuing?: string }>();
  // Setting undefined takes the parameter out of the address; any text that is not empty would
  // show the form.
  const setIssuing = (isIssuing: boolean) => router.setParams({ issuing: isIssuing ? 'yes' : undefined });
  // The id in the address gives the first opened voucher only; later presses change this state and
  // leave the address alone.
  const [openId, setOpenId] = useState(id);
  const vouchers = useQuery(expenseVouchers.list());

  const head = (
    <>
      <Explanation>
        Fatura düzenlemeyen kişilerden alım: brütten gelir vergisi stopajı kesilir, net tutar ödenir. Ürün
        satırları stoğa girer.
      </Explanation>
      <ChoiceChips label="Görünüm" labels={VIEWS} value={view} onChange={setView} />
    </>
  );
  // False in the voucher view, so it serves both as the test below and as the content. The form
  // takes it too, which is why issuing is checked first.
  const summary = view === 'WITHHOLDING' && <WithholdingSummary />;
  if (issuing) {
    return (
      <VoucherForm
        head={head}
        instead={summary}
        onClose={(issued) => {
          // Closing without a voucher leaves the opened one as it was.
          setIssuing(false);
          if (issued) setOpenId(issued.id);
        }}
      />
    );
  }
  if (summary) {
    return (
      <Screen {...pullToRefresh(vouchers)}>
        {head}
        {summary}
      </Screen>
    );
  }
  return (
    <QueryList
      query={vouchers}
      empty={{
        title: 'Gider pusulası yok',
        description: 'İlk pusulayı “Yeni gider pusulası” ile düzenleyin.',
      }}
      header={head}
      footer={
        can(Permission.PURCHASE_POST) && (
          <Button label="Yeni gider pusulası" onPress={() => setIssuing(true)} />
        )
      }
      testID="expense-vouchers"
    >
      {(voucher) => (
        <VoucherCard
          voucher={voucher}
          isOpen={voucher.id === openId}
          onPress={() => setOpenId(voucher.id === openId ? undefined : voucher.id)}
        />
      )}
    </QueryList>
  );
}
