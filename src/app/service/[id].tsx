/*
 * Shows one service ticket with its parts, labour and history, and offers the steps that the user
 * and the ticket's state allow. The route reads the ticket and passes it down; permissions, status
 * and the service's own flags then decide which actions exist. Adding a part, removing one and
 * cancelling each open an overlay held in the page's state, while the status panel keeps its own.
 * An action that isn't available is a falsy value in the lists, not a disabled entry.
 */
import FileText from 'lucide-react-native/icons/file-text';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import Phone from 'lucide-react-native/icons/phone';
import { useState } from 'react';
import { callPhone, writeWhatsapp } from '@/business/contact';
import { UndoAction } from '@/business/undo-action';
import { useShowNewInvoice } from '@/business/use-show-new-invoice';
import { Permission, useCompanyModules, usePermissions } from '@/data';
import { Text, View } from '@/design-system';
import { knownTo, SERVICE_STATUS_LABELS, type ServiceStatus, WARRANTY_LABELS } from '@/domain';
import { PartSheet } from '@/features/service/part-sheet';
import {
  type ServiceEvent,
  type ServicePart,
  type ServiceTicket,
  serviceApi,
} from '@/features/service/service-api';
import { SERVICE_STATUS_TONES } from '@/features/service/status';
import { useWayTo } from '@/shell/screens/can-open';
import {
  type Actions,
  Chip,
  ConfirmAction,
  date,
  dateTime,
  EnumBadge,
  joinTexts,
  KeyValue,
  KeyValues,
  kitStyles,
  Muted,
  money,
  Panel,
  RecordCard,
  RecordRoute,
  RecordScreen,
  SectionTitle,
  useAction,
} from '@/ui';

export default function ServiceTicketScreen() {
  return <RecordRoute read={serviceApi.detail}>{(ticket) => <TicketPage ticket={ticket} />}</RecordRoute>;
}

type TicketPageProps = { ticket: ServiceTicket };

function TicketPage({ ticket }: TicketPageProps) {
  const { id, ticketNumber, deviceName, status, total, promisedDate, overdue, parts, events } = ticket;
  const mayManage = usePermissions().can(Permission.SERVICE_MANAGE);
  const invoice = useInvoiceAction(ticket);
  const [isAddingPart, setAddingPart] = useState(false);
  // Holds the part itself rather than a flag, because the confirmation needs its id for the call
  // and its description for the texts.
  const [removing, setRemoving] = useState<ServicePart>();
  // The sheet also requires a status other than CANCELLED, so it goes away once the ticket is
  // shown as cancelled, even if this is still true.
  const [isCancelling, setCancelling] = useState(false);
  const isClosed = status === 'DELIVERED' || status === 'CANCELLED';
  // Without the manage permission the list is empty, which removes both the status panel and the
  // cancel action.
  const transitions = mayManage ? knownTo(SERVICE_STATUS_LABELS, ticket.availableTransitions) : [];
  // Cancelling is kept out of the panel because it needs a reason, which the panel's moves don't
  // collect. It sits among the page's actions instead.
  const steps = transitions.filter((next) => next !== 'CANCELLED');
  // Once the device is back with its customer, the invoice is what is left to do.
  const isToInvoice = isClosed && !ticket.tradeDocument;
  // Undefined where the service doesn't tell: it then takes parts for an open ticket, and takes none out again.
  const { partsAreOpen, partsRefusal } = ticket;
  // The service's answer wins over the status where there is one: false on an open ticket forbids
  // parts, and true on a delivered one allows them. Only an undefined answer falls back to whether
  // the ticket is closed.
  const mayAddParts = mayManage && (partsAreOpen ?? !isClosed);
  // Stricter than adding: an undefined answer counts as no.
  const mayRemoveParts = mayManage && partsAreOpen === true;
  // Goes to one of two places. While the ticket waits for its invoice, that action is the next
  // step and this one moves to the list; otherwise they swap.
  const addPart = mayAddParts && { label: 'Parça ekle', onPress: () => setAddingPart(true) };

  return (
    <RecordScreen
      title={joinTexts(ticketNumber, deviceName)}
      amount={money(total)}
      badge={<EnumBadge value={status} labels={SERVICE_STATUS_LABELS} tones={SERVICE_STATUS_TONES} />}
      next={isToInvoice ? invoice : addPart}
      actions={[
        ...customerActions(ticket),
        isToInvoice ? addPart : invoice,
        transitions.includes('CANCELLED') && {
          label: 'İptal et',
          destructive: true,
          onPress: () => setCancelling(true),
        },
      ]}
      testID="service-ticket"
    >
      <Panel>
        <KeyValues
          values={{
            Müşteri: ticket.customerName,
            'Seri no': ticket.serialNumber,
            Garanti: WARRANTY_LABELS[ticket.warranty],
            Kabul: dateTime(ticket.receivedAt),
            'Söz verilen': promisedDate && joinTexts(date(promisedDate), overdue && 'Gecikti'),
            Teknisyen: ticket.technician?.name,
          }}
        />
        <KeyValue label="Toplam (KDV hariç)" value={money(total)} emphasize />
      </Panel>
      <Panel>
        <SectionTitle>Arıza</SectionTitle>
        <Text style={kitStyles.body}>{ticket.complaint}</Text>
        {ticket.diagnosis && <Text style={kitStyles.body}>{`Tespit: ${ticket.diagnosis}`}</Text>}
        {ticket.resolution && <Text style={kitStyles.body}>{`İşlem: ${ticket.resolution}`}</Text>}
      </Panel>
      {steps.length > 0 && <StatusPanel ticketId={id} steps={steps} />}
      <SectionTitle>{`Parçalar (${parts.length})`}</SectionTitle>
      {parts.map((part) => (
        <PartCard key={part.id} part={part} onRemove={mayRemoveParts && (() => setRemoving(part))} />
      ))}
      {mayManage && ticket.tradeDocument && partsRefusal && <Muted>{partsRefusal}</Muted>}
      <Panel>
        <KeyValue sum label="İşçilik" value={money(ticket.laborAmount)} />
      </Panel>
      <SectionTitle>Kayıt geçmişi</SectionTitle>
      {events.map((event) => (
        <EventCard key={event.id} event={event} />
      ))}
      {isAddingPart && <PartSheet ticketId={id} onClose={() => setAddingPart(false)} />}
      {isCancelling && status !== 'CANCELLED' && (
        <UndoAction
          title="Servis kaydı iptal edilsin mi?"
          undoing={ticket.undoing}
          confirmLabel="İptal et"
          reasonLabel="İptal nedeni"
          reasonMinLength={3}
          action={(note) => serviceApi.changeStatus(id, { status: 'CANCELLED', note })}
          onClose={() => setCancelling(false)}
        />
      )}
      {removing && (
        <ConfirmAction
          visible
          title={`${removing.description} kayıttan çıkarılsın mı?`}
          description="Müşteriye faturalanmaz; stoktan alınmışsa stoğa geri döner."
          confirmLabel="Çıkar"
          destructive
          action={() => serviceApi.removePart(id, removing.id)}
          success={`${removing.description} çıkarıldı.`}
          fallback="Parça çıkarılamadı."
          onClose={() => setRemoving(undefined)}
        />
      )}
    </RecordScreen>
  );
}

/** Calls the customer, and says by WhatsApp that the device is ready. */
function customerActions({ customerPhone, customerName, status, ticketNumber, deviceName }: ServiceTicket) {
  // Both actions need a phone number, so a ticket without one contributes nothing to the page's
  // list.
  if (!customerPhone) return [];
  const message = `Merhaba ${customerName}, ${ticketNumber} numaralı servis kaydınızdaki ${deviceName} teslime hazırdır.`;
  const actions: Actions = [
    { label: 'Ara', icon: Phone, onPress: () => void callPhone(customerPhone) },
    status === 'READY' && {
      label: 'WhatsApp: hazır',
      icon: MessageCircle,
      // Offered at READY alone, because the message states that the device can be collected.
      onPress: () => void writeWhatsapp(customerPhone, message),
    },
  ];
  return actions;
}

/** Makes the invoice of a ticket, or leads to the one that there is. */
function useInvoiceAction({ id, status, currentAccount, tradeDocument }: ServiceTicket) {
  // All hooks run before the early return below. A ticket gains its trade document while the page
  // is open, and React requires the same hooks on every render.
  const wayTo = useWayTo();
  const showNewInvoice = useShowNewInvoice();
  const { can } = usePermissions();
  // Only an explicit false switches selling off; a module list that doesn't say, such as one
  // without an answer yet, counts as selling.
  const sells = useCompanyModules().sales !== false;
  const { run, busy } = useAction();
  if (tradeDocument) {
    const open = wayTo(`/finance/trade/${tradeDocument.id}`);
    // When there is no way to the invoice's screen, the action is left out instead of leading
    // nowhere.
    return open && { label: `Fatura ${tradeDocument.documentNumber}`, icon: FileText, onPress: open };
  }

  // Turning a ticket into an invoice touches both areas, so either permission alone isn't enough.
  // The ticket must also have a current account and not be cancelled, or the result is falsy and
  // no action is shown.
  const mayInvoice = sells && can(Permission.SERVICE_MANAGE) && can(Permission.SALES_MANAGE);
  const convert = async () => {
    const invoice = await run('invoice', () => serviceApi.invoice(id), {
      fallback: 'Fatura oluşturulamadı.',
    });
    // Leads on only if the run returned an invoice; a run without a result leaves the user on the
    // ticket.
    if (invoice) showNewInvoice(invoice.tradeDocumentId);
  };
  return (
    mayInvoice &&
    currentAccount &&
    status !== 'CANCELLED' && {
      label: 'Faturaya dönüştür',
      icon: FileText,
      busy: busy !== null,
      onPress: convert,
    }
  );
}

type StatusPanelProps = { ticketId: string; steps: readonly ServiceStatus[] };

/** Moves the ticket on to where the service lets it go. */
function StatusPanel({ ticketId, steps }: StatusPanelProps) {
  // Each run is keyed by its target status, so `busy` names the chip that spins, while any value
  // at all disables every chip. That keeps a second move from starting during the first.
  const { busy, run } = useAction();
  // DELIVERED doesn't run from its chip: the chip only opens the confirmation, which then makes
  // the same `move` itself.
  const [isHandingOver, setHandingOver] = useState(false);
  // These moves carry no note. The cancelling sheet on the page calls the same service method with
  // the typed reason instead.
  const move = (status: ServiceStatus) => serviceApi.changeStatus(ticketId, { status, note: null });
  const said = (status: ServiceStatus) => `Durum: ${SERVICE_STATUS_LABELS[status]}`;
  return (
    <Panel>
      <SectionTitle>Durumu değiştir</SectionTitle>
      <View style={kitStyles.wrapRow}>
        {steps.map((status) => (
          <Chip
            key={status}
            label={SERVICE_STATUS_LABELS[status]}
            selected={false}
            loading={busy === status}
            disabled={busy !== null}
            // The only step that has no way back.
            onPress={() =>
              status === 'DELIVERED'
                ? setHandingOver(true)
                : void run(status, () => move(status), { success: said(status) })
            }
          />
        ))}
      </View>
      <ConfirmAction
        visible={isHandingOver}
        title="Cihaz teslim edildi mi?"
        description="Servis kaydı kapanır; durumu artık değiştirilemez."
        confirmLabel="Teslim edildi"
        action={() => move('DELIVERED')}
        success={said('DELIVERED')}
        onClose={() => setHandingOver(false)}
      />
    </Panel>
  );
}

/**
 * False, rather than a missing callback, means the part can't be removed; the card then has no
 * action.
 */
type PartCardProps = { part: ServicePart; onRemove: false | (() => void) };

/**
 * `Number` drops trailing zeros, so a quantity of "2.000" reads as × 2. The name is passed
 * separately, without the quantity.
 */
const PartCard = ({ part: { description, quantity, lineTotal }, onRemove }: PartCardProps) => (
  <RecordCard
    title={`${description} × ${Number(quantity)}`}
    name={description}
    amount={money(lineTotal)}
    small
    actions={[onRemove && { label: 'Parçayı çıkar', destructive: true, onPress: onRemove }]}
  />
);

/**
 * An event without one of its statuses contributes no label for it, because `flatMap` drops the
 * empty array. With both there is an arrow between the two labels; with only `toStatus`, that
 * label stands alone.
 */
function EventCard({ event }: { event: ServiceEvent }) {
  const { fromStatus, toStatus, createdAt, userName, note } = event;
  const statuses = [fromStatus, toStatus].flatMap((status) => (status ? SERVICE_STATUS_LABELS[status] : []));
  return <RecordCard title={statuses.join(' → ')} lines={[joinTexts(dateTime(createdAt), userName), note]} />;
}
