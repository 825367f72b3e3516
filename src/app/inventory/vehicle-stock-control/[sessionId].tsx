/*
 * Runs one vehicle stock check: codes from the camera sheet and from the manual field go to the
 * same `scans.scan`, and the list shows expected against counted quantities. The object from
 * useCheckScans is shared by the notices, the undo action, the camera and the quantity sheet.
 * Submitting and marking lines as missing both wait for `scans.settle()` before calling the
 * service. Controls that change the counts depend on `isOpen(check)`, whereas the decision panel
 * needs the status SUBMITTED and the approval permission.
 */
import { useLocalSearchParams } from 'expo-router';
import ClipboardX from 'lucide-react-native/icons/clipboard-x';
import Truck from 'lucide-react-native/icons/truck';
import Undo2 from 'lucide-react-native/icons/undo-2';
import { useState } from 'react';
import { Decision } from '@/business/decision';
import {
  inventory,
  Permission,
  type QueryResult,
  usePermissions,
  useQuery,
  type VehicleStockCheck,
} from '@/data';
import { View } from '@/design-system';
import { BarcodeScannerSheet } from '@/devices/barcode-scanner-sheet';
import { CodeEntry } from '@/devices/code-entry';
import {
  CHECK_STATUS_LABELS,
  CHECK_STATUS_TONES,
  isOpen,
  LINE_STATUS_LABELS,
  LINE_STATUS_TONES,
} from '@/features/inventory/vehicles/check-status';
import { CheckSummary } from '@/features/inventory/vehicles/check-summary';
import { QuantitySheet } from '@/features/inventory/vehicles/quantity-sheet';
import { ScanNotices } from '@/features/inventory/vehicles/scan-notices';
import { useCheckScans } from '@/features/inventory/vehicles/use-check-scans';
import { useWayTo } from '@/shell/screens/can-open';
import {
  ActionRow,
  Button,
  ConfirmAction,
  EnumBadge,
  GroupedList,
  joinTexts,
  kitStyles,
  Muted,
  offeredActions,
  Panel,
  QueryScreen,
  qty,
  RecordCard,
  RecordHead,
  RefreshError,
  useAction,
} from '@/ui';

const { vehicleStockChecks: checks } = inventory;

export default function VehicleStockSessionScreen() {
  const { sessionId } = useLocalSearchParams<{ sessionId: string }>();
  const query = useQuery(checks.get(sessionId));
  return (
    <QueryScreen query={query} errorTitle="Oturum yüklenemedi." ownScreen={false}>
      {(check) => <SessionScan check={check} query={query} />}
    </QueryScreen>
  );
}

/**
 * `check` is the loaded record and `query` the request behind it. Both are passed so that the list
 * can be refreshed, and a refresh error shown above data that is already there.
 */
type SessionScanProps = { check: VehicleStockCheck; query: QueryResult<VehicleStockCheck> };

function SessionScan({ check, query }: SessionScanProps) {
  const { id, sessionNumber, vehicleId, vehicleDisplayName, status, summary, lines } = check;
  const { can } = usePermissions();
  const wayTo = useWayTo();
  const scans = useCheckScans(check);
  // `busy` is null while nothing runs and otherwise holds the key given to `run`. The key 'submit'
  // therefore puts the spinner on the send button, while a non-null value of whatever kind
  // disables the camera button, the undo and the marking of missing lines.
  const { busy, run } = useAction();
  const [scanning, setScanning] = useState(false);
  const [markingMissing, setMarkingMissing] = useState(false);
  // Keeps the id, not the line itself. The line is looked up in the current `lines` on each
  // render, so the open quantity sheet gets the refreshed numbers. If the line is no longer in the
  // check, the lookup gives undefined and the sheet is not drawn.
  const [countingId, setCountingId] = useState<string>();
  const counting = lines.find((line) => line.id === countingId);
  // Also part of the scanner's `visible`, so the camera sheet closes when the check stops being
  // open, even though `scanning` is still true.
  const editable = isOpen(check);

  const submit = () =>
    run(
      'submit',
      async () => {
        // Must come before the submit call, so that the check is not sent off while scan work is
        // still under way. If settling rejects, the await throws and the check is not submitted.
        await scans.settle();
        await checks.submit(id);
      },
      { success: 'Oturum gönderildi.', fallback: 'Gönderilemedi.' },
    );
  // `wayTo` gives a handler, or nothing where the user has no way to that route; the vehicle
  // action is left out in the second case.
  const openVehicle = wayTo(`/inventory/vehicles/${vehicleId}`);
  // Entries that don't apply are falsy instead of being left out of the array. A check that is no
  // longer open loses the first two, and the header draws the row only if at least one action
  // remains.
  const actions = offeredActions([
    editable && {
      label: 'Son okumayı geri al',
      icon: Undo2,
      disabled: busy !== null || !scans.undo,
      // `scans.undo` may be absent. That disables the button, and the optional call covers the
      // same case at the moment of the press.
      onPress: () => scans.undo?.(),
    },
    editable && {
      label: 'Okunmayanları eksik say',
      icon: ClipboardX,
      disabled: busy !== null,
      // Nothing is marked yet: this only opens the confirmation, whose action does the work.
      onPress: () => setMarkingMissing(true),
    },
    openVehicle && { label: 'Araç detayı', icon: Truck, onPress: openVehicle },
  ]);

  return (
    <>
      <GroupedList
        head={
          <RecordHead
            title={sessionNumber}
            subtitle={vehicleDisplayName}
            badge={<EnumBadge value={status} labels={CHECK_STATUS_LABELS} tones={CHECK_STATUS_TONES} />}
          />
        }
        refreshing={query.refreshing}
        onRefresh={query.refresh}
        header={
          <>
            {query.error && <RefreshError message={query.error} onRetry={query.refresh} />}
            <ScanNotices
              {...scans}
              onSync={scans.replay}
              onDropLost={scans.dropLost}
              onBoxesSeen={scans.forgetBoxes}
            />
            <CheckSummary summary={summary} />
            {editable && <CodeEntry label="Manuel barkod / QR" action="Ekle" onCode={scans.scan} />}
            {actions.length > 0 && <ActionRow actions={actions} />}
            {status === 'SUBMITTED' && can(Permission.VEHICLE_STOCK_APPROVE) && (
              <Panel>
                <Muted>
                  Onay kontrolü kapatır, stok miktarlarını değiştirmez. Farkları aracın deposunda sayım açarak
                  düzeltin.
                </Muted>
                <Decision
                  decide={(verdict, reason) =>
                    verdict === 'approve' ? checks.approve(id) : checks.reject(id, { reason })
                  }
                  noteLabel="Red nedeni"
                  minRejectionNote={3}
                  success={{ approve: 'Oturum onaylandı.', reject: 'Oturum reddedildi.' }}
                  fallback={{ approve: 'Onaylanamadı.', reject: 'Reddedilemedi.' }}
                />
              </Panel>
            )}
          </>
        }
        groups={[{ key: 'lines', rows: lines }]}
        cards
        footer={
          editable && (
            <View style={kitStyles.row}>
              <View style={kitStyles.flex}>
                <Button
                  label="Kamera ile tara"
                  size="large"
                  disabled={busy !== null}
                  onPress={() => setScanning(true)}
                />
              </View>
              {can(Permission.VEHICLE_STOCK_SUBMIT) && (
                <Button label="Gönder" variant="secondary" loading={busy === 'submit'} onPress={submit} />
              )}
            </View>
          )
        }
      >
        {(line) => (
          <RecordCard
            title={`${line.productCode} — ${line.productName}`}
            badge={<EnumBadge value={line.status} labels={LINE_STATUS_LABELS} tones={LINE_STATUS_TONES} />}
            lines={[
              joinTexts(
                `Beklenen ${qty(line.expectedQuantity)}`,
                `Sayılan ${qty(line.countedQuantity)}`,
                line.variantSku,
              ),
            ]}
            onPress={wayTo(`/inventory/products/${line.productId}`)}
            actions={[editable && { label: 'Miktarı yaz', onPress: () => setCountingId(line.id) }]}
            small
          />
        )}
      </GroupedList>
      <BarcodeScannerSheet
        visible={scanning && editable}
        title={`${vehicleDisplayName} — stok kontrolü`}
        onClose={() => setScanning(false)}
        onCode={scans.scan}
        many
        message={scans.message}
      />
      {counting && (
        <QuantitySheet
          checkId={id}
          line={counting}
          settle={scans.settle}
          onClose={() => setCountingId(undefined)}
        />
      )}
      <ConfirmAction
        visible={markingMissing}
        title="Okunmayan satırlar eksik sayılsın mı?"
        description="Okutulmamış tüm beklenen satırlar eksik olarak işaretlenir."
        confirmLabel="Onayla"
        destructive
        action={async () => {
          // A product whose scan is still pending could otherwise be counted as unscanned and
          // marked missing. If settling rejects, the next call is not made and the lines stay as
          // they are.
          await scans.settle();
          await checks.markUnscannedMissing(id);
        }}
        success="Okunmayan satırlar eksik olarak işaretlendi."
        fallback="İşlem başarısız."
        onClose={() => setMarkingMissing(false)}
      />
    </>
  );
}
