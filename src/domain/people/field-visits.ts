import { labelled } from '../core/common/open-table';
import { emptyToAbsent, id, schema } from '../core/common/schema';
import { dayText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { latitude, longitude, positionAccuracy } from './field-rules';

/** The visits that sales representatives pay to current accounts. */
export const FIELD_VISIT_STATUSES = ['PLANNED', 'CHECKED_IN', 'COMPLETED', 'MISSED', 'CANCELLED'] as const;
export type FieldVisitStatus = (typeof FIELD_VISIT_STATUSES)[number];

export const FIELD_VISIT_STATUS_LABELS = labelled<FieldVisitStatus>({
  PLANNED: 'Planlandı',
  CHECKED_IN: 'Müşteride',
  COMPLETED: 'Tamamlandı',
  MISSED: 'Gidilemedi',
  CANCELLED: 'İptal',
});

export const FIELD_VISIT_OUTCOMES = ['ORDER', 'COLLECTION', 'INFO', 'NO_CONTACT', 'OTHER'] as const;
export type FieldVisitOutcome = (typeof FIELD_VISIT_OUTCOMES)[number];

export const FIELD_VISIT_OUTCOME_LABELS = labelled<FieldVisitOutcome>({
  ORDER: 'Sipariş alındı',
  COLLECTION: 'Tahsilat yapıldı',
  INFO: 'Bilgi / tanıtım',
  NO_CONTACT: 'Yetkiliye ulaşılamadı',
  OTHER: 'Diğer',
});

const visitDate = () => dayText('Tarih seçin.');

export const fieldVisitRequestSchema = schema(() =>
  z.object({
    currentAccountId: id(),
    /** The user who goes. */
    assignedTo: id().optional(),
    plannedDate: visitDate(),
    plannedTime: emptyToAbsent(
      z
        .string()
        .regex(/^([01]\d|2[0-3]):[0-5]\d$/, 'Saat SS:DD biçiminde olmalı.')
        .optional(),
    ),
    purpose: optionalText(200),
  }),
);
export type FieldVisitRequest = z.input<typeof fieldVisitRequestSchema>;

export const fieldVisitListQuerySchema = schema(() =>
  z.object({
    from: visitDate(),
    to: visitDate(),
    assignedTo: z.union([id(), z.literal('all')]).optional(),
  }),
);
export type FieldVisitListQuery = z.input<typeof fieldVisitListQuerySchema>;

/** When it happened by the device's clock: the request may have waited for a connection. */
const occurredAt = () => z.iso.datetime({ offset: true }).optional();

export const fieldVisitCheckInSchema = schema(() =>
  z.object({
    lat: latitude(),
    lng: longitude(),
    accuracyM: positionAccuracy().optional(),
    occurredAt: occurredAt(),
  }),
);
export type FieldVisitCheckIn = z.input<typeof fieldVisitCheckInSchema>;

export const fieldVisitCompleteSchema = schema(() =>
  z.object({
    outcome: z.enum(FIELD_VISIT_OUTCOMES),
    note: optionalText(1000),
    occurredAt: occurredAt(),
  }),
);
export type FieldVisitComplete = z.input<typeof fieldVisitCompleteSchema>;

/** Why nobody got there. */
export const fieldVisitMissedSchema = schema(() => fieldVisitCompleteSchema.pick({ note: true }));
export type FieldVisitMissed = z.input<typeof fieldVisitMissedSchema>;

/** The visits of a route in their new order. */
export const fieldVisitReorderSchema = schema(() => z.object({ ids: z.array(id()).min(1).max(100) }));
export type FieldVisitReorder = z.input<typeof fieldVisitReorderSchema>;

const longestDelayMs = 7 * 86_400_000;

/**
 * The time to record for a reported `occurredAt`: never in the future, and at most a week back.
 * Without a readable time it is `now`.
 */
export function clampOccurredAt(reported?: string | null, now = new Date()): Date {
  const time = reported ? Date.parse(reported) : Number.NaN;
  if (Number.isNaN(time)) return now;
  return new Date(Math.min(Math.max(time, now.getTime() - longestDelayMs), now.getTime()));
}
