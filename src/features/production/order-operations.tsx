import { useQuery } from '@/data';
import { completeOperationSchema, PRODUCTION_OPERATION_STATUS_LABELS } from '@/domain';
import { omitBlank } from '@/lib';
import {
  Button,
  DecimalField,
  date,
  EnumBadge,
  ErrorState,
  FormBody,
  FormError,
  joinTexts,
  KeyValues,
  Panel,
  SectionTitle,
  useAction,
  useForm,
} from '@/ui';
import { capacityApi, type ProductionOperation } from './capacity-api';
import { CHANGED_BY_PRODUCTION } from './production-api';
import { minutesText } from './texts';

type OrderOperationsProps = {
  orderId: string;
  /** Whether the user may start and finish the operations: they are the user's to manage, and the order is open. */
  mayWork: boolean;
};

/** The way of an order through the work centers; an order without one shows nothing of it. */
export function OrderOperations({ orderId, mayWork }: OrderOperationsProps) {
  const { data: operations, error, offline, refresh } = useQuery(capacityApi.operations(orderId));
  if (!operations) {
    if (!error) return null;
    return (
      <ErrorState title="Operasyonlar yüklenemedi" message={error} offline={offline} onRetry={refresh} />
    );
  }
  if (operations.length === 0) return null;
  return (
    <>
      <SectionTitle>{`Operasyonlar (${operations.length})`}</SectionTitle>
      {operations.map((operation) => (
        <OperationPanel key={operation.id} operation={operation} mayWork={mayWork} />
      ))}
    </>
  );
}

type OperationPanelProps = { operation: ProductionOperation; mayWork: boolean };

function OperationPanel({ operation, mayWork }: OperationPanelProps) {
  const { id, sequence, name, workCenterName, status, scheduledStart, scheduledEnd } = operation;
  const { busy, run } = useAction();
  const start = () =>
    run('start', () => capacityApi.startOperation(id), { pending: null, invalidate: CHANGED_BY_PRODUCTION });
  return (
    <Panel>
      <SectionTitle action={<OperationBadge status={status} />}>{joinTexts(sequence, name)}</SectionTitle>
      <KeyValues
        values={{
          'İş istasyonu': workCenterName,
          'Planlanan / gerçekleşen': `${minutesText(operation.plannedMinutes)} / ${minutesText(operation.actualMinutes)}`,
          Çizelge:
            status !== 'DONE' &&
            (scheduledEnd ? `${date(scheduledStart)} → ${date(scheduledEnd)}` : 'Ufuk dışında'),
        }}
      />
      {mayWork && status === 'PENDING' && (
        <Button label="Başlat" variant="secondary" loading={busy !== null} onPress={start} />
      )}
      {mayWork && status === 'IN_PROGRESS' && <FinishForm operationId={id} />}
    </Panel>
  );
}

const TONES = { IN_PROGRESS: 'info', DONE: 'success' } as const;

export const OperationBadge = ({ status }: Pick<ProductionOperation, 'status'>) => (
  <EnumBadge value={status} labels={PRODUCTION_OPERATION_STATUS_LABELS} tones={TONES} />
);

function FinishForm({ operationId }: { operationId: string }) {
  const form = useForm({
    initialValues: { actualMinutes: '' },
    schema: completeOperationSchema,
    toRequest: omitBlank,
    submit: (request) => capacityApi.completeOperation(operationId, request),
    pending: null,
    invalidate: CHANGED_BY_PRODUCTION,
  });
  return (
    <>
      <FormBody fieldErrors={form.fieldErrors}>
        <DecimalField label="Gerçekleşen süre (dk, boşsa geçen süre)" {...form.field('actualMinutes')} />
      </FormBody>
      <FormError form={form} />
      <Button label="Bitir" loading={form.busy} onPress={form.save} />
    </>
  );
}
