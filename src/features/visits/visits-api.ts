import { apiPath, createQueries, createWrites, getOutbox, sendOrQueue, useOutbox } from '@/data';
import {
  type FieldVisitCheckIn,
  type FieldVisitComplete,
  type FieldVisitMissed,
  type FieldVisitOutcome,
  type FieldVisitRequest,
  type FieldVisitStatus,
  fieldVisitCheckInSchema,
  fieldVisitCompleteSchema,
} from '@/domain';

export type FieldVisit = {
  id: string;
  status: FieldVisitStatus;
  currentAccountName: string;
  /** "HH:MM". */
  plannedTime?: string;
  purpose?: string;
  address?: string;
  phone?: string;
  /** The user who goes. */
  assignedTo: string;
  assignedToName: string;
  outcome?: FieldVisitOutcome;
  resultNote?: string;
};

type Visit = Pick<FieldVisit, 'id' | 'currentAccountName'>;

const { get } = createQueries('visits:');
const { post } = createWrites('visits:');

const checkInPath = (id: string) => apiPath`field-visits/${id}/check-in`;
const completePath = (id: string) => apiPath`field-visits/${id}/complete`;

/** The visits that sales people pay to customers. Without a connection, what happens at the door waits on the device. */
export const visits = {
  /** A day's visits in the order of the route. */
  ofDay: (day: string) => get<FieldVisit[]>('field-visits', { query: { from: day, to: day }, staleMs: 0 }),
  plan: (body: FieldVisitRequest) => post('field-visits', body),
  checkIn: ({ id, currentAccountName }: Visit, body: FieldVisitCheckIn) =>
    sendOrQueue({
      label: `Ziyaret girişi · ${currentAccountName}`,
      path: checkInPath(id),
      body,
      schema: fieldVisitCheckInSchema,
      changes: ['visits:'],
    }),
  complete: ({ id, currentAccountName }: Visit, body: FieldVisitComplete) =>
    sendOrQueue({
      label: `Ziyaret sonucu · ${currentAccountName}`,
      path: completePath(id),
      // Once it has its result, the service refuses the entry.
      after: checkInPath(id),
      body,
      schema: fieldVisitCompleteSchema,
      changes: ['visits:'],
    }),
  markMissed: (id: string, body: FieldVisitMissed) => post(apiPath`field-visits/${id}/missed`, body),
};

/** The steps of a visit that were taken without a connection and wait on the device. */
export function waitingSteps({ id }: Visit, outbox = getOutbox()) {
  const stepAt = (step: string) => outbox.find(({ status, path }) => status !== 'failed' && path === step);
  const completion = stepAt(completePath(id));
  return {
    hasCheckedIn: stepAt(checkInPath(id)) !== undefined,
    /** What came of the visit. */
    result: completion && fieldVisitCompleteSchema.parse(completion.body),
  };
}

export const useWaitingSteps = (visit: Visit) => waitingSteps(visit, useOutbox());
