/*
 * Records a new shipment, on its own or for a trade document named in the route. The service is
 * first asked for a draft, and the form mounts once that has arrived, because its first values are
 * taken from it. On saving, the form's values go out together with the document's id, which the
 * user neither sees nor changes.
 */
import { useLocalSearchParams } from 'expo-router';
import { useQuery } from '@/data';
import { CARRIER_META, CARRIERS, shipmentRequestSchema } from '@/domain';
import { type ShipmentDraft, shipments } from '@/features/shipments/shipments-api';
import {
  AmountField,
  CodeField,
  DecimalField,
  FieldRow,
  FormScreen,
  Panel,
  PickerField,
  QueryScreen,
  SectionTitle,
  TextField,
  useForm,
  WholeNumberField,
} from '@/ui';

/**
 * Built once when the module loads, since the carriers are fixed; the picker keeps the order of
 * CARRIERS.
 */
const CARRIER_OPTIONS = CARRIERS.map((value) => ({ value, label: CARRIER_META[value].label }));

/**
 * The keys are the values sent, and the form's type for the payer is derived from them.
 */
const PAYER_LABELS = { SENDER: 'Gönderici', RECEIVER: 'Alıcı (karşı ödemeli)' } as const;

export default function NewShipmentScreen() {
  // Without a document the draft is asked for all the same, so both ways lead through one path.
  const { documentId } = useLocalSearchParams<{ documentId?: string }>();
  const query = useQuery(shipments.draft(documentId));
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(draft) => <ShipmentForm draft={draft} documentId={documentId} />}
    </QueryScreen>
  );
}

type ShipmentFormProps = { draft: ShipmentDraft; documentId: string | undefined };

function ShipmentForm({ draft, documentId }: ShipmentFormProps) {
  // The draft is spread first, so the fields named after it win. A missing cash on delivery amount
  // becomes '', as a text field needs a string. The rest starts with fixed values, one package
  // paid for by the sender among them.
  const form = useForm({
    initialValues: {
      ...draft,
      codAmount: draft.codAmount ?? '',
      trackingNumber: '',
      packageCount: 1,
      desi: '',
      payer: 'SENDER' as keyof typeof PAYER_LABELS,
      notes: '',
    },
    schema: shipmentRequestSchema,
    // An emptied package count or a 0 is sent as 1, since a shipment has at least one package. The
    // document id is undefined for a shipment that stands alone.
    toRequest: (values) => ({
      ...values,
      tradeDocumentId: documentId,
      packageCount: values.packageCount || 1,
    }),
    submit: shipments.create,
    success: 'Gönderi kaydedildi.',
    fallback: 'Gönderi kaydedilemedi.',
  });

  return (
    <FormScreen form={form} backTo="/finance/shipments" saveLabel="Gönderiyi kaydet" testID="new-shipment">
      <Panel>
        <SectionTitle>Kargo</SectionTitle>
        <PickerField label="Kargo firması" options={CARRIER_OPTIONS} {...form.field('carrier')} />
        <CodeField label="Takip numarası (biliniyorsa)" maxLength={60} {...form.field('trackingNumber')} />
        <FieldRow>
          <WholeNumberField label="Koli adedi" maxLength={3} {...form.field('packageCount')} />
          <DecimalField label="Desi" {...form.field('desi')} />
        </FieldRow>
        <AmountField label="Kapıda ödeme tutarı (TL)" {...form.field('codAmount')} />
        <PickerField label="Ücreti kim öder" labels={PAYER_LABELS} {...form.field('payer')} />
      </Panel>
      <Panel>
        <SectionTitle>Alıcı</SectionTitle>
        <TextField label="Ad / unvan" required {...form.field('receiverName')} />
        <TextField label="Telefon" keyboardType="phone-pad" {...form.field('receiverPhone')} />
        <TextField label="Adres" required multiline {...form.field('receiverAddress')} />
        <FieldRow>
          <TextField label="İlçe" {...form.field('receiverDistrict')} />
          <TextField label="İl" required {...form.field('receiverCity')} />
        </FieldRow>
      </Panel>
      <Panel>
        <SectionTitle>Gönderen</SectionTitle>
        <TextField label="Ad / unvan" required {...form.field('senderName')} />
        <TextField label="Telefon" keyboardType="phone-pad" {...form.field('senderPhone')} />
        <TextField label="Adres" multiline {...form.field('senderAddress')} />
        <TextField label="İl" {...form.field('senderCity')} />
        <TextField label="Not (etikette görünür)" maxLength={500} {...form.field('notes')} />
      </Panel>
    </FormScreen>
  );
}
