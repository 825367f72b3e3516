/*
 * Lists campaigns page by page, filtered by state, with what each one gives, when it is valid and
 * how much it has been used. Users with the price permission can also create, edit, start, stop
 * and delete them. Deleting goes through a confirmation that is open as long as a campaign is held
 * in state, while starting and stopping run at once from the card. Creating and editing lead to
 * the same route, which tells them apart by the id.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { type Campaign, campaigns, Permission, usePaginatedQuery, usePermissions } from '@/data';
import { CAMPAIGN_STATE_LABELS, CAMPAIGN_TYPE_LABELS, WEEKDAY_LABELS } from '@/domain';
import { toTypedNumber } from '@/lib';
import {
  Button,
  ConfirmAction,
  date,
  EnumBadge,
  Explanation,
  FilterChips,
  joinTexts,
  money,
  PagedList,
  percent,
  RecordCard,
  useAction,
} from '@/ui';

/**
 * Takes EXHAUSTED out of the filter chips only; the badge on a card keeps using the complete
 * labels, so a campaign in that state still has its text.
 */
const { EXHAUSTED: _, ...STATE_FILTERS } = CAMPAIGN_STATE_LABELS;

export default function CampaignsScreen() {
  const router = useRouter();
  const mayManage = usePermissions().can(Permission.PRODUCT_MANAGE_PRICE);
  // Null means that no chip is chosen and is sent to the list as 'ALL'.
  const [state, setState] = useState<keyof typeof STATE_FILTERS | null>(null);
  const list = usePaginatedQuery(campaigns.list({ state: state ?? 'ALL' }));
  // Holds the whole campaign rather than a flag, so the confirmation knows which one to remove;
  // undefined closes it.
  const [deleting, setDeleting] = useState<Campaign>();
  const { busy, run } = useAction();

  // The campaign's id serves as the key of the running action. Each card compares it with its own
  // id, so only the button of the campaign being changed shows as busy.
  const setActive = ({ id }: Campaign, isActive: boolean) =>
    run(id, () => campaigns.setActive(id, isActive), {
      fallback: 'Durum değiştirilemedi.',
    });
  // Of a campaign that isn't for all products, the card names at most the first three entries of
  // its scope. Without the price permission the cards have no actions and the footer has no
  // button.
  return (
    <PagedList
      query={list}
      header={
        <>
          <Explanation>
            Kasada (Hızlı Satış) yürürlükteki kampanyalar otomatik uygulanır; satış belgelerinde “Kampanya
            uygula” ile eklenir.
          </Explanation>
          <FilterChips label="Durum" labels={STATE_FILTERS} value={state} onChange={setState} />
        </>
      }
      empty={{ title: 'Kampanya yok' }}
      footer={
        mayManage && <Button label="Yeni kampanya" onPress={() => router.push('/inventory/campaigns/edit')} />
      }
      sheet={
        deleting && (
          <ConfirmAction
            visible
            title="Kampanya silinsin mi?"
            description="Geçmiş satışlardaki indirimler olduğu gibi kalır."
            confirmLabel="Sil"
            destructive
            action={() => campaigns.remove(deleting.id)}
            success="Kampanya silindi."
            fallback="Silinemedi."
            onClose={() => setDeleting(undefined)}
          />
        )
      }
      testID="campaigns"
    >
      {(campaign) => (
        <RecordCard
          title={campaign.name}
          badge={
            <EnumBadge
              value={campaign.state}
              labels={CAMPAIGN_STATE_LABELS}
              tones={{ RUNNING: 'success', SCHEDULED: 'info' }}
            />
          }
          lines={[
            joinTexts(CAMPAIGN_TYPE_LABELS[campaign.type], benefitOf(campaign)),
            validityOf(campaign),
            joinTexts(
              campaign.scope === 'ALL' ? 'Tüm ürünler' : campaign.scopeNames.slice(0, 3).join(', '),
              `${campaign.usageCount} kullanım`,
              `${money(campaign.totalDiscount)} indirim`,
            ),
          ]}
          actions={
            mayManage
              ? [
                  {
                    label: 'Düzenle',
                    onPress: () =>
                      router.push({ pathname: '/inventory/campaigns/edit', params: { id: campaign.id } }),
                  },
                  {
                    label: campaign.isActive ? 'Durdur' : 'Başlat',
                    busy: busy === campaign.id,
                    // Asks for the opposite of the state shown on the card, matching the label
                    // above.
                    onPress: () => setActive(campaign, !campaign.isActive),
                  },
                  { label: 'Sil', destructive: true, onPress: () => setDeleting(campaign) },
                ]
              : []
          }
        />
      )}
    </PagedList>
  );
}

/**
 * Has a case for each campaign type and no default, so under strict checks the compiler reports a
 * type added later without a text.
 */
function benefitOf({ type, value, buyQuantity, payQuantity }: Campaign): string {
  switch (type) {
    case 'BUY_X_GET_Y':
      // Buying three and paying for two reads "3 al 2 öde".
      return `${toTypedNumber(buyQuantity)} al ${toTypedNumber(payQuantity)} öde`;
    case 'PERCENT_DISCOUNT':
    case 'CART_PERCENT':
      return `${percent(value)} indirim`;
    case 'FIXED_PRICE':
      return `${money(value)} kampanya fiyatı`;
    case 'AMOUNT_DISCOUNT':
    case 'CART_AMOUNT':
      return `${money(value)} indirim`;
  }
}

/**
 * Without an end date only the start is shown. An empty list of days gives an empty text, and the
 * hours are decided by startTime alone, so an end time without a start time isn't shown.
 */
const validityOf = ({ startsAt, endsAt, daysOfWeek, startTime, endTime }: Campaign) =>
  joinTexts(
    endsAt ? `${date(startsAt)} – ${date(endsAt)}` : date(startsAt),
    daysOfWeek.map((day) => WEEKDAY_LABELS[day]).join(', '),
    startTime && `${startTime}–${endTime}`,
  );
