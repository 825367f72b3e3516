import { randomUUID } from 'node:crypto';
import { get, post, requireMember } from '../route';
import type { Stored } from '../store';

/** The address at which calendars find what is planned for a user. */
export type CalendarFeed = { userId: string; token: string; lastFetchedAt?: string };

const view = ({ token, lastFetchedAt }: Stored<CalendarFeed>) => {
  const address = `api.kelvora.example/api/v1/calendar/${token}.ics`;
  return { url: `https://${address}`, webcalUrl: `webcal://${address}`, lastFetchedAt };
};

export const calendarFeedRoutes = [
  get('calendar-feed', requireMember(), ({ records, user }) =>
    records.calendarFeeds.with('userId', user.id).map(view).at(0),
  ),
  // A new address puts an end to the old one.
  post('calendar-feed', requireMember(), ({ records, user }) => {
    for (const { id } of records.calendarFeeds.with('userId', user.id)) records.calendarFeeds.delete(id);
    return view(records.calendarFeeds.create({ userId: user.id, token: randomUUID() }));
  }),
];
