/*
 * Draws one shipment as a card with its status, receiver, tracking and actions, and lets whoever
 * holds SALES_MANAGE change its status. What may come next is read from SHIPMENT_TRANSITIONS:
 * cancelling stands among the actions behind a confirmation, the other statuses as chips under the
 * card's lines. Both ways end in shipments.setStatus. The card keeps no status of its own and
 * draws the one in its prop, so a change shows once the parent hands it a fresh shipment.
 */
import { useState } from 'react';
import { openAddress } from '@/business/contact';
import { Permission, usePermissions } from '@/data';
import { type BadgeTone, StyleSheet, View } from '@/design-system';
import { shareFile, shareText } from '@/devices/share';
import { SHIPMENT_STATUS_LABELS, SHIPMENT_TRANSITIONS, type ShipmentStatus } from '@/domain';
import {
  Chip,
  ChipRow,
  CodeField,
  ConfirmAction,
  date,
  EnumBadge,
  joinTexts,
  money,
  RecordCard,
  s,
  useAction,
} from '@/ui';
import { type Shipment, shipments } from './shipments-api';

/**
 * Typed as a Record over ShipmentStatus, so a status added to the domain does not compile here
 * until it has a tone.
 */
const STATUS_TONES: Record<ShipmentStatus, BadgeTone> = {
  PREPARING: 'neutral',
  SHIPPED: 'info',
  IN_TRANSIT: 'warning',
  DELIVERED: 'success',
  RETURNED: 'error',
  CANCELLED: 'neutral',
};

/** A shipment in the list: the user follows it, prints its label and says how far it has come. */
export function ShipmentCard({ shipment }: { shipment: Shipment }) {
  const { id, shipmentNumber, carrierLabel, status, trackingNumber, trackingUrl } = shipment;
  const { can } = usePermissions();
  const { busy, run } = useAction();
  const [isCancelling, setCancelling] = useState(false);
  const mayChange = can(Permission.SALES_MANAGE);
  const transitions = SHIPMENT_TRANSITIONS[status];
  // Null when there is no number, and then neither a line nor a tracking action appears. With
  // "123" the text is "Takip: 123": it labels the action that opens the carrier's page if there is
  // an address, and is a plain line otherwise, so the number stands on the card once.
  const tracking = trackingNumber ? `Takip: ${trackingNumber}` : null;

  // The filter drops a missing address, which would otherwise leave an empty line at the end of
  // the shared text. A rejected share ends here without a message.
  const shareTracking = () =>
    shareText(
      [`${carrierLabel} takip numarası: ${trackingNumber}`, trackingUrl].filter(Boolean).join('\n'),
    ).catch(() => {});
  // Fetching the PDF and sharing it are one action named 'label'. The button compares busy with
  // that same name, so the two must be changed together.
  const shareLabel = () =>
    run('label', async () => shareFile(`${shipmentNumber}-etiket.pdf`, await shipments.label(id)), {
      fallback: 'Etiket oluşturulamadı.',
    });

  return (
    <>
      <RecordCard
        title={joinTexts(shipmentNumber, carrierLabel)}
        badge={<EnumBadge value={status} labels={SHIPMENT_STATUS_LABELS} tones={STATUS_TONES} />}
        lines={[
          joinTexts(
            shipment.receiverName,
            [shipment.receiverDistrict, shipment.receiverCity].filter(Boolean).join(' / '),
          ),
          joinTexts(
            shipment.documentNumber,
            `${shipment.packageCount} koli`,
            shipment.codAmount && `Kapıda ödeme ${money(shipment.codAmount)}`,
            date(shipment.createdAt),
          ),
          !trackingUrl && tracking,
          mayChange && transitions.length > 0 && <NextSteps key={status} shipment={shipment} />,
        ]}
        name={shipmentNumber}
        actions={[
          trackingUrl && tracking ? { label: tracking, onPress: () => void openAddress(trackingUrl) } : null,
          tracking !== null && { label: 'Takibi paylaş', onPress: shareTracking },
          { label: 'Etiketi paylaş / yazdır', busy: busy === 'label', onPress: shareLabel },
          mayChange &&
            transitions.includes('CANCELLED') && {
              label: 'İptal et',
              destructive: true,
              onPress: () => setCancelling(true),
            },
        ]}
      />
      <ConfirmAction
        visible={isCancelling}
        title={`${shipmentNumber} iptal edilsin mi?`}
        confirmLabel="İptal et"
        destructive
        action={() => shipments.setStatus(id, { status: 'CANCELLED' })}
        success={`${shipmentNumber}: ${SHIPMENT_STATUS_LABELS.CANCELLED}`}
        fallback="Durum değiştirilemedi."
        onClose={() => setCancelling(false)}
      />
    </>
  );
}

/** What ends the shipment stands among its card's actions. */
const isStep = (next: ShipmentStatus) => next !== 'CANCELLED';

/** Brings the shipment one step on. Its tracking number is often known only when the carrier has it. */
function NextSteps({ shipment }: { shipment: Shipment }) {
  // The card keys this component by status, so a shipment that has moved on gets a new instance in
  // which nothing is typed.
  const { id, shipmentNumber, status } = shipment;
  const { run } = useAction();
  // Nobody writes an old number over one that a colleague has entered: only what was typed here is sent.
  const [typed, setTyped] = useState<string>();

  // With ' 123 ' typed, '123' is sent. A field left untouched or holding only blanks gives
  // undefined instead of an empty number.
  const moveTo = (next: ShipmentStatus) =>
    run(
      'status',
      () => shipments.setStatus(id, { status: next, trackingNumber: typed?.trim() || undefined }),
      {
        success: `${shipmentNumber}: ${SHIPMENT_STATUS_LABELS[next]}`,
        fallback: 'Durum değiştirilemedi.',
      },
    );

  // The field falls back to the stored number only while typed is undefined. Once the user has
  // emptied it, '' is kept by ?? and the old number does not jump back in.
  return (
    <View style={styles.steps}>
      {status === 'PREPARING' && (
        <CodeField
          label="Takip numarası"
          value={typed ?? shipment.trackingNumber ?? ''}
          onChange={setTyped}
          maxLength={60}
        />
      )}
      <ChipRow role="group" label={`${shipmentNumber} yeni durumu`}>
        {SHIPMENT_TRANSITIONS[status].filter(isStep).map((next) => (
          <Chip
            key={next}
            label={SHIPMENT_STATUS_LABELS[next]}
            accessibilityLabel={`${shipmentNumber}: ${SHIPMENT_STATUS_LABELS[next]}`}
            selected={false}
            onPress={() => void moveTo(next)}
          />
        ))}
      </ChipRow>
    </View>
  );
}

const styles = StyleSheet.create({ steps: { gap: s.sm, paddingTop: s.sm } });
