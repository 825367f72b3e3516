/*
 * Runs sample requests through four of the schemas in personnel.ts. The constants below are
 * requests that pass; the cases spread them and change one or two fields, so a failure points at
 * the changed field. The expected Turkish messages are compared in full, so rewording one in a
 * schema breaks its case here.
 */
import {
  createEmployeeTransactionRequestSchema,
  createLeaveRequestSchema,
  employeeBodySchema,
  setAttendanceRequestSchema,
} from './personnel';

const card = { firstName: 'Ayşe', lastName: 'Demir', startDate: '2024-05-01' };
/**
 * One cent is the smallest amount that passes; the '0.00' case below is just under it.
 */
const advance = { type: 'ADVANCE', amount: '0.01', date: '2026-03-05' };
/**
 * Both dates are the same, which pins down that a one-day leave is allowed.
 */
const leave = { type: 'ANNUAL', startDate: '2026-03-05', endDate: '2026-03-05' };
const day = {
  employeeId: 'a3bb189e-8bf9-4888-9912-ace4e6543002',
  date: '2026-03-05',
  status: 'WORKED',
  overtimeHours: '12.25',
};

test('emptied fields of a card are cleared, and a day has no overtime unless told', () => {
  // toEqual ignores keys whose value is undefined but not null ones, so this also shows that
  // fields missing from the card, such as title, do not turn into null.
  expect(employeeBodySchema.parse({ ...card, email: '', nationalId: '' })).toEqual({
    ...card,
    email: null,
    nationalId: null,
  });
  // The undefined overwrites the '12.25' spread from day, which is what makes the default apply.
  expect(setAttendanceRequestSchema.parse({ ...day, overtimeHours: undefined }).overtimeHours).toBe('0');
});

// Each row holds a schema, a request and the first message expected; undefined means that the
// request is accepted.
test.each([
  [employeeBodySchema, { ...card, nationalId: '12345678901' }, undefined],
  [employeeBodySchema, { ...card, nationalId: '1234567890' }, 'T.C. kimlik no 11 haneli olmalıdır.'],
  [createEmployeeTransactionRequestSchema, advance, undefined],
  [createEmployeeTransactionRequestSchema, { ...advance, amount: '0.00' }, 'Tutar sıfırdan büyük olmalıdır.'],
  [createEmployeeTransactionRequestSchema, { ...advance, amount: '10.123' }, 'Geçerli bir tutar girin.'],
  [createLeaveRequestSchema, leave, undefined],
  [createLeaveRequestSchema, { ...leave, endDate: '2026-03-04' }, 'Bitiş başlangıçtan önce olamaz.'],
  [setAttendanceRequestSchema, day, undefined],
  [setAttendanceRequestSchema, { ...day, overtimeHours: '7,5' }, 'Geçerli fazla mesai saati girin.'],
])('case %#: %j', (rule, request, message) => {
  // On success there is no error, so the optional chain gives undefined and matches the accepted
  // rows. Later issues of a request are not compared.
  expect(rule.safeParse(request).error?.issues[0]?.message).toBe(message);
});
