/*
 * Keeps each user's settings and the phones registered for push messages. Settings are a free-form
 * map, made on the first change and merged afterwards; devices are keyed by their push token.
 */
import { z } from 'zod';
import { get, patch, post, requireMember, requireUser } from '../route';

/** One record per user, for all companies and clients. */
export type Preferences = { userId: string; fields: Record<string, unknown> };

/** A phone that gets its user's notifications: the one who signed in on it last. */
export type Device = { pushToken: string; platform: 'MOBILE'; name?: string; userId: string };

const deviceSchema = z.object({
  pushToken: z.string().min(1),
  platform: z.literal('MOBILE'),
  name: z.string().optional(),
});

export const preferenceRoutes = [
  get('settings/preferences', requireUser, ({ service, user }) => {
    // A user who has never changed a setting has no record and gets an empty object.
    return service.preferences.all().find(({ userId }) => userId === user.id)?.fields ?? {};
  }),
  patch('settings/preferences', requireUser, ({ service, user, body }) => {
    // Keys and values aren't checked against a known list; whatever the client sends as an object
    // is kept.
    const changes = body(z.record(z.string(), z.unknown()));
    const stored = service.preferences.all().find(({ userId }) => userId === user.id);
    if (!stored) return service.preferences.create({ userId: user.id, fields: changes }).fields;
    // The merge is shallow: `{ a: 1, b: 2 }` changed by `{ b: 3 }` gives `{ a: 1, b: 3 }`, while a
    // nested object is replaced whole.
    return service.preferences.update(stored.id, { fields: { ...stored.fields, ...changes } }).fields;
  }),
  // Nothing is mailed from here.
  post('settings/preferences/weekly-digest/send', requireMember('financeReport.view'), () => null),
  post('devices/register', requireUser, ({ service, user, body }) => {
    const device = { ...body(deviceSchema), userId: user.id };
    // Matched by token across users, so a phone moves to whoever registers it last instead of
    // notifying two people.
    const known = service.devices.all().find(({ pushToken }) => pushToken === device.pushToken);
    if (known) service.devices.update(known.id, device);
    else service.devices.create(device);
  }),
];
