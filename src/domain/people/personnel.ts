/*
 * Defines what the personnel requests and list queries may contain, together with the fixed value
 * sets and Turkish labels they rely on. Each value set is a const tuple from which a union type is
 * derived; the label tables are keyed by that type, and the schemas validate against the same
 * tuple, so a new value starts in the tuple. The request types are taken with z.input, so they
 * describe what a caller sends, before trimming, defaults and other conversions; what parsing
 * returns can differ.
 */
import { isoDateSchema, paginationQuerySchema } from '../core/common';
import { centAmount, positiveCentAmount } from '../core/common/decimals';
import { labelled, openTable } from '../core/common/open-table';
import { blankToNull, id, schema } from '../core/common/schema';
import { clearableEmail, nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

export const EMPLOYEE_STATUSES = ['ACTIVE', 'LEFT'] as const;
export type EmployeeStatus = (typeof EMPLOYEE_STATUSES)[number];

export const EMPLOYEE_STATUS_LABELS = labelled<EmployeeStatus>({
  ACTIVE: 'Çalışıyor',
  LEFT: 'Ayrıldı',
});

/**
 * Spreading the shape puts the paging fields beside the filters in one flat object. Only fields
 * come along this way: a refinement on paginationQuerySchema as a whole would not.
 */
export const employeeListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    status: z.enum(EMPLOYEE_STATUSES).optional(),
    department: optionalText(120),
    search: optionalText(100),
  }),
);
export type EmployeeListQuery = z.input<typeof employeeListQuerySchema>;

/** Creates an employee's card and updates one alike. */
export const employeeBodySchema = schema(() =>
  z.object({
    employeeNo: optionalText(20),
    firstName: z.string().trim().min(1, 'Ad zorunludur.').max(80),
    lastName: z.string().trim().min(1, 'Soyad zorunludur.').max(80),
    title: nullableText(120),
    department: nullableText(120),
    phone: nullableText(32),
    email: clearableEmail(),
    nationalId: blankToNull(
      z
        .string()
        .trim()
        .regex(/^\d{11}$/, 'T.C. kimlik no 11 haneli olmalıdır.')
        .nullish(),
    ),
    birthDate: isoDateSchema.nullish(),
    startDate: isoDateSchema,
    endDate: isoDateSchema.nullish(),
    grossSalary: centAmount().nullish(),
    iban: nullableText(34),
    emergencyContact: nullableText(200),
    notes: nullableText(2000),
    /** The account with which the employee signs in. */
    userId: id().nullish(),
  }),
);
/**
 * First name, last name and start date are enough for a valid card. Names are trimmed before their
 * length is checked, so one made of spaces is refused as missing. An emptied email or nationalId
 * is stored in the parsed result as null, while a field left out does not become null.
 */
export type EmployeeBody = z.input<typeof employeeBodySchema>;

/** Money between the company and an employee, besides the wage. */
export const EMPLOYEE_TRANSACTION_TYPES = ['ADVANCE', 'ADVANCE_REPAYMENT', 'BONUS', 'DEDUCTION'] as const;
export type EmployeeTransactionType = (typeof EMPLOYEE_TRANSACTION_TYPES)[number];
/**
 * Shared by the create request and the list filter, so both accept the same types.
 */
export const employeeTransactionTypeSchema = schema(() => z.enum(EMPLOYEE_TRANSACTION_TYPES));

export const EMPLOYEE_TRANSACTION_TYPE_LABELS = labelled<EmployeeTransactionType>({
  ADVANCE: 'Avans',
  ADVANCE_REPAYMENT: 'Avans geri ödemesi',
  BONUS: 'Prim',
  DEDUCTION: 'Kesinti',
});

/**
 * The amount must be above zero, so its sign cannot tell which way the money goes: an ADVANCE of
 * '100.00' and its ADVANCE_REPAYMENT differ only in type. '0.01' passes, '0.00' gets the message
 * given here, and '10.123' fails as an invalid amount because it has three decimals. The employee
 * is not part of this body.
 */
export const createEmployeeTransactionRequestSchema = schema(() =>
  z.object({
    type: employeeTransactionTypeSchema,
    amount: positiveCentAmount('Tutar sıfırdan büyük olmalıdır.'),
    date: isoDateSchema,
    description: nullableText(500),
  }),
);
export type CreateEmployeeTransactionRequest = z.input<typeof createEmployeeTransactionRequestSchema>;

/**
 * Every filter may be left out. The two dates are independent, so a range can be open at either
 * end.
 */
export const employeeTransactionListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    employeeId: id().optional(),
    type: employeeTransactionTypeSchema.optional(),
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
  }),
);
export type EmployeeTransactionListQuery = z.input<typeof employeeTransactionListQuerySchema>;

/** Suggestions for what is handed to employees; the category is free text. */
export const ASSET_CATEGORIES = [
  'Araç',
  'Telefon',
  'Bilgisayar',
  'Tablet',
  'El terminali',
  'İş kıyafeti',
  'Ekipman',
  'Diğer',
] as const;

/** Hands an item over to an employee. */
export const createEmployeeAssetRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2, 'Zimmet adı en az 2 karakter olmalıdır.').max(200),
    category: nullableText(80),
    serialNumber: nullableText(100),
    assignedAt: isoDateSchema,
    notes: nullableText(500),
  }),
);
/**
 * The name is trimmed before it is measured: ' a ' counts as one character and fails the minimum
 * of two.
 */
export type CreateEmployeeAssetRequest = z.input<typeof createEmployeeAssetRequestSchema>;

/**
 * Only the return date is required. The body does not name the item, so the caller has to know
 * which one is meant from elsewhere.
 */
export const returnEmployeeAssetRequestSchema = schema(() =>
  z.object({ returnedAt: isoDateSchema, notes: nullableText(500) }),
);
export type ReturnEmployeeAssetRequest = z.input<typeof returnEmployeeAssetRequestSchema>;

/** Suggestions for an employee's documents; the category is free text. */
export const DOCUMENT_CATEGORIES = [
  'Sözleşme',
  'Kimlik',
  'Diploma',
  'Sağlık raporu',
  'SGK',
  'Sertifika',
  'Diğer',
] as const;

/**
 * Takes the id of a file instead of its content, so the file needs its id before this request is
 * made. The expiry date may be missing or null. The title sets no message of its own, so a short
 * one gets Zod's general message.
 */
export const createEmployeeDocumentRequestSchema = schema(() =>
  z.object({
    /** The uploaded file. */
    fileAssetId: id(),
    title: z.string().trim().min(2).max(200),
    category: nullableText(80),
    expiresAt: isoDateSchema.nullish(),
  }),
);
export type CreateEmployeeDocumentRequest = z.input<typeof createEmployeeDocumentRequestSchema>;

export const LEAVE_TYPES = ['ANNUAL', 'SICK', 'UNPAID', 'EXCUSE', 'OTHER'] as const;
export type LeaveType = (typeof LEAVE_TYPES)[number];
export const leaveTypeSchema = schema(() => z.enum(LEAVE_TYPES));

export const LEAVE_TYPE_LABELS = labelled<LeaveType>({
  ANNUAL: 'Yıllık izin',
  SICK: 'Rapor',
  UNPAID: 'Ücretsiz izin',
  EXCUSE: 'Mazeret izni',
  OTHER: 'Diğer',
});

/**
 * A decision can only lead to APPROVED or REJECTED, see decideLeaveRequestSchema; PENDING and
 * CANCELLED cannot be sent through it.
 */
export const LEAVE_STATUSES = ['PENDING', 'APPROVED', 'REJECTED', 'CANCELLED'] as const;
export type LeaveStatus = (typeof LEAVE_STATUSES)[number];

export const LEAVE_STATUS_LABELS = labelled<LeaveStatus>({
  PENDING: 'Onay bekliyor',
  APPROVED: 'Onaylandı',
  REJECTED: 'Reddedildi',
  CANCELLED: 'İptal',
});

/**
 * The refinement compares the two dates with each other, which no single field can do. Dates
 * written as year, month and day with fixed widths sort as text in calendar order, so '2026-03-04'
 * is less than '2026-03-05' and is refused as the end of a leave that starts on the 5th. Equal
 * dates pass, as a leave of one day. The path attaches the message to endDate, so a form can show
 * it at that field.
 */
export const createLeaveRequestSchema = schema(() =>
  z
    .object({
      /** Absent when the user asks for their own leave. */
      employeeId: id().optional(),
      type: leaveTypeSchema,
      startDate: isoDateSchema,
      /** The last day of the leave. */
      endDate: isoDateSchema,
      note: nullableText(500),
    })
    .refine(({ startDate, endDate }) => endDate >= startDate, {
      path: ['endDate'],
      error: 'Bitiş başlangıçtan önce olamaz.',
    }),
);
export type CreateLeaveRequest = z.input<typeof createLeaveRequestSchema>;

/**
 * Lists its two values by hand instead of using LEAVE_STATUSES, since a decision must not set a
 * leave back to PENDING or cancel it.
 */
export const decideLeaveRequestSchema = schema(() =>
  z.object({ decision: z.enum(['APPROVED', 'REJECTED']), note: nullableText(500) }),
);
export type DecideLeaveRequest = z.input<typeof decideLeaveRequestSchema>;

export const leaveListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    scope: z.enum(['mine', 'all']).default('all'),
    status: z.enum(LEAVE_STATUSES).optional(),
    employeeId: id().optional(),
  }),
);
/**
 * The scope is optional here, but the parsed query always has one: leaving it out gives 'all', so
 * a caller who wants only their own leaves must send 'mine'.
 */
export type LeaveListQuery = z.input<typeof leaveListQuerySchema>;

/** What an employee did on a day. */
export const ATTENDANCE_STATUSES = ['WORKED', 'ABSENT', 'LEAVE', 'SICK', 'WEEKEND', 'HOLIDAY'] as const;
export type AttendanceStatus = (typeof ATTENDANCE_STATUSES)[number];
export const attendanceStatusSchema = schema(() => z.enum(ATTENDANCE_STATUSES));

/**
 * The full words for the statuses; ATTENDANCE_CODES has one letter for each, such as 'R' for SICK
 * beside 'Raporlu' here. A new status needs an entry in both, and a decision whether it belongs in
 * ABSENCE_STATUSES.
 */
export const ATTENDANCE_STATUS_LABELS = labelled<AttendanceStatus>({
  WORKED: 'Çalıştı',
  ABSENT: 'Devamsız',
  LEAVE: 'İzinli',
  SICK: 'Raporlu',
  WEEKEND: 'Hafta tatili',
  HOLIDAY: 'Resmî tatil',
});

/** Those of a day on which nobody works, not even overtime. */
export const ABSENCE_STATUSES: readonly AttendanceStatus[] = ['ABSENT', 'LEAVE', 'SICK'];

/** The letters that stand for the statuses in the monthly sheet. */
export const ATTENDANCE_CODES = openTable<AttendanceStatus, string>(() => '?', {
  WORKED: 'Ç',
  ABSENT: 'D',
  LEAVE: 'İ',
  SICK: 'R',
  WEEKEND: 'H',
  HOLIDAY: 'T',
});

/**
 * The month needs both digits: '2026-03' passes, while '2026-3' and '2026-03-05' do not.
 */
export const attendanceMonthQuerySchema = schema(() =>
  z.object({
    month: z.string().regex(/^\d{4}-\d{2}$/, 'Ay YYYY-AA biçiminde olmalıdır.'),
    department: optionalText(120),
  }),
);
export type AttendanceMonthQuery = z.input<typeof attendanceMonthQuerySchema>;

/**
 * Overtime is a decimal string with a point, one or two digits before it and at most two after it.
 * '7.5' and '12.25' pass; '7,5' fails for its comma, '100' for its third digit and '-1' for its
 * sign, which keeps the value between 0 and 99.99. The default replaces only a missing value: an
 * empty string or null is refused, not read as '0'.
 */
export const setAttendanceRequestSchema = schema(() =>
  z.object({
    employeeId: id(),
    date: isoDateSchema,
    status: attendanceStatusSchema,
    overtimeHours: z
      .string()
      .trim()
      .regex(/^\d{1,2}(\.\d{1,2})?$/, 'Geçerli fazla mesai saati girin.')
      .default('0'),
    note: nullableText(200),
  }),
);
export type SetAttendanceRequest = z.input<typeof setAttendanceRequestSchema>;
