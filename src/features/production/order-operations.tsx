import { useState } from 'react';
import { useQuery } from '@/data';
import { completeOperationSchema, PRODUCTION_OPERATION_STATUS_LABELS } from '@/domain';
import {
  Button,
  DecimalField,
  date,
  EnumBadge,
  ErrorState,
  InlineForm,
  joinTexts,
  KeyValues,
  Panel,
  SectionTitle,
  useAction,
  useForm,
} from '@/ui';
import { capacityApi, type ProductionOperation } from './capacity-api';
import { minutesText } from './texts';

type OrderOperationsProps = {
  orderId: string;
  /** Whether the order is still to be carried out. */
  isOpen: boolean;
  mayManage: boolean;
};

/** The way of an order through the work centers; an order without one shows nothing of it. */
export function OrderOperations({ orderId, isOpen, mayManage }: OrderOperationsProps) {
  const { data: operations, error, offline, refresh } = useQuery(capacityApi.operations(orderId));
  if (!operations) {
    if (!error) return null;
    return (
      <ErrorState title="Operasyonlar yüklenemedi" message={error} offline={offline} onRetry={refresh} />
    );
  }
  // An order whose recipe has no way through them may be answered without a list.
  if (!Array.isArray(operations) || operations.length === 0) return null;
  return (
    <>
      <SectionTitle>{`Operasyonlar (${operations.length})`}</SectionTitle>
      {operations.map((operation) => (
        <OperationPanel key={operation.id} operation={operation} isOpen={isOpen} mayManage={mayManage} />
      ))}
    </>
  );
}

type OperationPanelProps = Omit<OrderOperationsProps, 'orderId'> & { operation: ProductionOperation };

function OperationPanel({ operation, isOpen, mayManage }: OperationPanelProps) {
  const { id, sequence, name, workCenterName, status, scheduledStart, scheduledEnd } = operation;
  const { isBusy, moveOn } = useOperationStep(operation);
  const mayWork = isOpen && mayManage;
  return (
    <Panel>
      {/* Nobody works on, or waits for, an order that has ended. */}
      <SectionTitle action={(isOpen || status === 'DONE') && <OperationBadge status={status} />}>
        {joinTexts(sequence, name)}
      </SectionTitle>
      <KeyValues
        values={{
          'İş istasyonu': workCenterName,
          'Planlanan / gerçekleşen': `${minutesText(operation.plannedMinutes)} / ${minutesText(operation.actualMinutes)}`,
          // Nobody plans for an order that has ended.
          Çizelge:
            isOpen &&
            status !== 'DONE' &&
            (scheduledEnd ? `${date(scheduledStart)} → ${date(scheduledEnd)}` : 'Ufuk dışında'),
        }}
      />
      {mayWork && status === 'PENDING' && (
        <Button label="Başlat" variant="secondary" loading={isBusy} onPress={moveOn} />
      )}
      {mayWork && status === 'IN_PROGRESS' && <FinishForm operationId={id} />}
    </Panel>
  );
}

/**
 * Starts an operation that waits, and finishes one that runs. Its control is busy until the new status
 * shows, or a further press would be refused.
 */
export function useOperationStep({ id, status }: Pick<ProductionOperation, 'id' | 'status'>) {
  const { busy, run } = useAction();
  const [movedFrom, setMovedFrom] = useState<ProductionOperation['status']>();
  const moveOn = () =>
    run(
      'move-on',
      async () => {
        if (status === 'PENDING') await capacityApi.startOperation(id);
        else await capacityApi.completeOperation(id, {});
        setMovedFrom(status);
      },
      { pending: null },
    );
  return { isBusy: busy !== null || movedFrom === status, moveOn };
}

const TONES = { IN_PROGRESS: 'info', DONE: 'success' } as const;

export const OperationBadge = ({ status }: Pick<ProductionOperation, 'status'>) => (
  <EnumBadge value={status} labels={PRODUCTION_OPERATION_STATUS_LABELS} tones={TONES} />
);

function FinishForm({ operationId }: { operationId: string }) {
  const form = useForm({
    initialValues: { actualMinutes: '' },
    schema: completeOperationSchema,
    submit: (request) => capacityApi.completeOperation(operationId, request),
    pending: null,
  });
  return (
    <InlineForm form={form} saveLabel="Bitir">
      <DecimalField label="Gerçekleşen süre (dk, boşsa geçen süre)" {...form.field('actualMinutes')} />
    </InlineForm>
  );
}
