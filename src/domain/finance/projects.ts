/*
 * Checks the request that carries a project and gives each status a label and a tone. The status
 * tuple feeds the type, the schema's enum and the keys of both tables. A last rule compares the
 * two dates: it passes if either is missing or both are the same day, and otherwise reports on
 * `endDate`.
 */
import { labelled } from '../core/common/open-table';
import { schema } from '../core/common/schema';
import { clearableText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { cardCode, clearableDate, clearableId, clearableMoney } from './field-rules';

/** Any status may follow any other. */
export const PROJECT_STATUSES = ['PLANNED', 'ACTIVE', 'ON_HOLD', 'COMPLETED', 'CANCELLED'] as const;
export type ProjectStatus = (typeof PROJECT_STATUSES)[number];

export const PROJECT_STATUS_LABELS = labelled<ProjectStatus>({
  PLANNED: 'Planlandı',
  ACTIVE: 'Devam ediyor',
  ON_HOLD: 'Beklemede',
  COMPLETED: 'Tamamlandı',
  CANCELLED: 'İptal',
});

/**
 * `satisfies` makes the compiler demand a tone for each status, while `as const` keeps the literal
 * values, so that 'info' isn't widened to string.
 */
export const PROJECT_STATUS_TONES = {
  PLANNED: 'neutral',
  ACTIVE: 'info',
  ON_HOLD: 'warning',
  COMPLETED: 'success',
  CANCELLED: 'error',
} as const satisfies Record<ProjectStatus, string>;

/** Creates a project and updates one alike. */
export const projectRequestSchema = schema(() =>
  z
    .object({
      code: cardCode(),
      name: z.string().trim().min(2, 'Proje adı en az 2 karakter olmalıdır.').max(200),
      /** The customer's account. */
      currentAccountId: clearableId(),
      managerUserId: clearableId(),
      status: z.enum(PROJECT_STATUSES).default('ACTIVE'),
      startDate: clearableDate(),
      endDate: clearableDate(),
      /** The most that the project may spend. */
      budget: clearableMoney(),
      /** What the customer pays. */
      contractAmount: clearableMoney(),
      location: clearableText(200),
      description: clearableText(2000),
    })
    .refine(({ startDate, endDate }) => !startDate || !endDate || endDate >= startDate, {
      path: ['endDate'],
      error: 'Bitiş tarihi başlangıçtan önce olamaz.',
    }),
);
/**
 * A missing `status` parses as ACTIVE, so an update of a project on hold has to repeat ON_HOLD to
 * keep it.
 */
export type ProjectRequest = z.input<typeof projectRequestSchema>;
