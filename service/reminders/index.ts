/*
 * Registers the reminders collection, its routes and a furniture history event as one area, whose
 * records are then kept separately for each company.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type Reminder, reminderRoutes } from './reminders';
import { reminderHistory } from './reminders.seed';

class ReminderRecords {
  readonly reminders = new Collection<Reminder>();
}

/** What users want to be reminded of. */
export const reminders: Area<ReminderRecords> = {
  records: ReminderRecords,
  routes: reminderRoutes,
  history: { furniture: [reminderHistory] },
};
