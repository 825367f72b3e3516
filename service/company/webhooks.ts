/*
 * Keeps the addresses that are to hear of events in a company, and lets a user list, change and
 * test them. A test sends nothing: the result is derived from the host name of the address and
 * stored as the endpoint's last status. The event at the end creates three endpoints for the
 * sample company.
 */
import type { z } from 'zod';
import { webhookEndpointRequestSchema } from '@/domain';
import type { HistoryEvent } from '../history';
import { get, post, put, requireMember } from '../route';

/** An address of another program, which the service tells what happens in the company. */
export type WebhookEndpoint = z.output<typeof webhookEndpointRequestSchema> & {
  /** How the last delivery ended. */
  lastStatus?: 'OK' | 'FAILED';
};

/** No address is reached from here. Those that can't exist count as failing. */
const deliver = (url: string) => (new URL(url).hostname.endsWith('.invalid') ? 'FAILED' : 'OK');

export const webhookRoutes = [
  get('webhooks/endpoints', requireMember('settings.update'), ({ records }) =>
    records.webhookEndpoints.all(),
  ),
  put('webhooks/endpoints/:id', requireMember('settings.update'), ({ records, param, body }) =>
    records.webhookEndpoints.update(param('id'), body(webhookEndpointRequestSchema)),
  ),
  post('webhooks/endpoints/:id/test', requireMember('settings.update'), ({ records, param }) => {
    const { id, url } = records.webhookEndpoints.get(param('id'));
    // Stored as well as returned, so the list shows it later too. isActive isn't looked at, so an
    // inactive endpoint can be tested.
    return records.webhookEndpoints.update(id, { lastStatus: deliver(url) });
  }),
];

export const connectWebhooks: HistoryEvent = {
  daysAgo: 150,
  apply({ webhookEndpoints }) {
    // The statuses here are written by hand and agree with what a test would give: this host
    // doesn't end in .invalid, so it is OK.
    webhookEndpoints.create({
      url: 'https://entegrasyon.cinarmobilya.test/kelvora/olaylar',
      description: 'Muhasebe aktarımı',
      events: ['trade_document.posted', 'trade_document.cancelled', 'cash.collection', 'cash.payment'],
      isActive: true,
      lastStatus: 'OK',
    });
    // Ends in .invalid, so a test fails again.
    webhookEndpoints.create({
      url: 'https://kargo-takip.cinarmobilya.invalid/api/v2/bildirimler/sevkiyat-durumu-degisiklikleri',
      events: ['shipment.status_changed'],
      isActive: true,
      lastStatus: 'FAILED',
    });
    // Without lastStatus: an endpoint for which no delivery has been recorded.
    webhookEndpoints.create({
      url: 'https://eski-site.cinarmobilya.test/hook',
      events: ['current_account.created'],
      isActive: false,
    });
  },
};
