/*
 * Defines the events a webhook can subscribe to, their Turkish labels, and the check for a request
 * that saves an endpoint. The event list is the source for the rest: the type is derived from it
 * and the request accepts its values alone, so an event has to be added there first.
 */
import { labelled } from './common/open-table';
import { schema } from './common/schema';
import { optionalText } from './common/texts';
import { z } from './common/zod';

/**
 * The "as const" keeps the literal names, which both the derived type and z.enum need; as a plain
 * string array it would lose them.
 */
export const WEBHOOK_EVENTS = [
  'trade_document.posted',
  'trade_document.cancelled',
  'cash.collection',
  'cash.payment',
  'current_account.created',
  'shipment.status_changed',
] as const;
export type WebhookEvent = (typeof WEBHOOK_EVENTS)[number];

/**
 * Keyed by the event names above, so a renamed event needs its key changed here as well.
 */
export const WEBHOOK_EVENT_LABELS = labelled<WebhookEvent>({
  'trade_document.posted': 'Fatura/irsaliye kesinleşti',
  'trade_document.cancelled': 'Belge iptal edildi',
  'cash.collection': 'Tahsilat alındı',
  'cash.payment': 'Ödeme yapıldı',
  'current_account.created': 'Yeni cari açıldı',
  'shipment.status_changed': 'Kargo durumu değişti',
});

export const webhookEndpointRequestSchema = schema(() =>
  z.object({
    url: z
      .string()
      .trim()
      .url('Geçerli bir adres girin.')
      .max(500)
      .startsWith('https://', 'Adres https:// ile başlamalı.'),
    description: optionalText(200),
    events: z.array(z.enum(WEBHOOK_EVENTS)).min(1, 'En az bir olay seçin.'),
    isActive: z.boolean().default(true),
  }),
);
/**
 * As the input type, it leaves isActive optional; parsing fills in true when it is missing.
 */
export type WebhookEndpointRequest = z.input<typeof webhookEndpointRequestSchema>;
