/*
 * Puts an icon before the label of an activity type and before a subject, both from one table, so
 * that a visit looks the same wherever it is named.
 */
import { CRM_ACTIVITY_TYPE_LABELS, CRM_ACTIVITY_TYPES, type CrmActivityType, openTable } from '@/domain';

const ICONS = openTable<CrmActivityType, string>(() => '•', {
  CALL: '📞',
  MEETING: '🤝',
  VISIT: '🚗',
  EMAIL: '✉️',
  NOTE: '📝',
});

/** The types of activities as a choice between them shows them. */
export const ACTIVITY_CHOICES = Object.fromEntries(
  CRM_ACTIVITY_TYPES.map((type) => [type, `${ICONS[type]} ${CRM_ACTIVITY_TYPE_LABELS[type]}`]),
) as Record<CrmActivityType, string>;

export const activityTitle = ({ type, subject }: { type: CrmActivityType; subject: string }) =>
  `${ICONS[type]} ${subject}`;
