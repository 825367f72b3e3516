/*
 * Holds the one schema for creating and updating a department. Because it isn't made partial, an
 * update must send the name again, and a request without isActive parses to true.
 */
import { schema } from '../core/common/schema';
import { clearableText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { cardCode, clearableId, clearableMoney } from './field-rules';

/** Creates a department and updates one alike. */
export const departmentRequestSchema = schema(() =>
  z.object({
    code: cardCode(),
    name: z.string().trim().min(2, 'Departman adı en az 2 karakter olmalıdır.').max(150),
    parentId: clearableId(),
    managerEmployeeId: clearableId(),
    costCenterCode: clearableText(30),
    monthlyBudget: clearableMoney(),
    description: clearableText(500),
    isActive: z.boolean().default(true),
  }),
);
export type DepartmentRequest = z.input<typeof departmentRequestSchema>;
