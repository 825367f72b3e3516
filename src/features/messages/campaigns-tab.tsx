/*
 * Lists the campaigns of one channel and opens a sheet with the deliveries of the one that is
 * pressed. The list is polled while something in it is unfinished, and the sheet runs a query of
 * its own by campaign id. The pressed campaign is kept in state as it was at the press, so the
 * sheet takes its subject and text from that copy and not from a later poll.
 */
import { type ReactNode, useState } from 'react';
import {
  type CampaignChannel,
  type MessageCampaign,
  type MessageDelivery,
  messageCampaigns,
  useQuery,
} from '@/data';
import {
  BottomSheet,
  dateTime,
  EnumBadge,
  joinTexts,
  Muted,
  QueryScreen,
  QueryView,
  RecordCard,
  ReportRow,
  SectionTitle,
  SheetList,
} from '@/ui';

const STATUS_LABELS = {
  QUEUED: 'Sırada',
  SENDING: 'Gönderiliyor',
  DONE: 'Tamamlandı',
  FAILED: 'Başarısız',
} as const;
/**
 * QUEUED has no entry, so a campaign that still waits has a label but no tone of its own.
 */
const STATUS_TONES = { SENDING: 'info', DONE: 'success', FAILED: 'error' } as const;

const isRunning = ({ status }: MessageCampaign) => status === 'QUEUED' || status === 'SENDING';

/** What was sent, and how what is on its way gets on. */
export function CampaignsTab({ channel, head }: { channel: CampaignChannel; head: ReactNode }) {
  const [open, setOpen] = useState<MessageCampaign>();
  // Asks again every 3 seconds while at least one campaign is queued or sending. Once all are done
  // or failed, or while there is no list yet, the interval is false.
  const campaigns = useQuery(messageCampaigns.list(channel), {
    refetchInterval: (list) => (list?.some(isRunning) ? 3000 : false),
  });
  return (
    <QueryScreen query={campaigns} head={head} empty={{ title: 'Henüz gönderim yok' }} testID="campaigns">
      {(list) => (
        <>
          {list.map((campaign) => (
            <CampaignCard key={campaign.id} campaign={campaign} onPress={() => setOpen(campaign)} />
          ))}
          {open && <DeliveriesSheet campaign={open} onClose={() => setOpen(undefined)} />}
        </>
      )}
    </QueryScreen>
  );
}

type CampaignCardProps = { campaign: MessageCampaign; onPress?: () => void };

function CampaignCard({ campaign, onPress }: CampaignCardProps) {
  // The title falls back to the text when there is no subject, cut at 80 characters. With 118 sent
  // of 120 and 2 failed the line reads '118 / 120 (2 hata)'; without failures the bracket is left
  // out.
  const { subject, body, status, sent, total, failed, createdAt, createdByName } = campaign;
  return (
    <RecordCard
      title={(subject || body).slice(0, 80) || '—'}
      badge={<EnumBadge value={status} labels={STATUS_LABELS} tones={STATUS_TONES} />}
      lines={[
        joinTexts(dateTime(createdAt), `${sent} / ${total}${failed > 0 ? ` (${failed} hata)` : ''}`),
        createdByName,
      ]}
      onPress={onPress}
    />
  );
}

type DeliveriesSheetProps = { campaign: MessageCampaign; onClose: () => void };

function DeliveriesSheet({ campaign: { id, subject, body }, onClose }: DeliveriesSheetProps) {
  const deliveries = useQuery(messageCampaigns.deliveries(id));
  return (
    <BottomSheet visible title="Gönderim ayrıntısı" onClose={onClose} scroll={false}>
      <SheetList
        header={
          <>
            {subject && <SectionTitle>{subject}</SectionTitle>}
            <Muted>{body}</Muted>
          </>
        }
        items={deliveries.data}
        empty={<QueryView query={deliveries}>{() => null}</QueryView>}
      >
        {(delivery) => (
          <ReportRow
            title={delivery.recipientName || delivery.recipient}
            subtitle={delivery.recipient}
            amount={outcomeOf(delivery)}
            tone={delivery.status === 'FAILED' ? 'error' : undefined}
          />
        )}
      </SheetList>
    </BottomSheet>
  );
}

/**
 * Whatever is neither FAILED nor SENT reads as waiting, so a status added later would do so too.
 */
function outcomeOf({ status, error }: MessageDelivery) {
  if (status === 'FAILED') return error ? `Hata: ${error}` : 'Hata';
  return status === 'SENT' ? 'Gönderildi' : 'Bekliyor';
}
