/*
 * Checks which actions an item offers by direction, status and kind, and what the create and
 * action schemas accept, turn into null or refuse. The schema tests compare exact messages, so
 * rewording one in the schemas breaks them.
 */
import {
  availableChequeNoteActions,
  type ChequeNoteDirection,
  type ChequeNoteStatus,
  chequeNoteActionRequestSchema,
  createChequeNoteRequestSchema,
} from './cheques';

const someId = '00000000-0000-0000-0000-000000000001';

// The last two columns are the actions for a cheque and for a note, in the order of
// `CHEQUE_NOTE_ACTIONS`. A pair that mixes directions, such as a received item in ISSUED, offers
// none.
test.each<[ChequeNoteDirection, ChequeNoteStatus, string, string]>([
  [
    'RECEIVED',
    'PORTFOLIO',
    'DEPOSIT COLLECT ENDORSE BOUNCE RETURN',
    'DEPOSIT COLLECT ENDORSE BOUNCE PROTEST RETURN',
  ],
  ['RECEIVED', 'DEPOSITED', 'COLLECT BOUNCE RETURN', 'COLLECT BOUNCE PROTEST RETURN'],
  ['RECEIVED', 'ENDORSED', 'BOUNCE', 'BOUNCE PROTEST'],
  ['RECEIVED', 'BOUNCED', '', 'PROTEST'],
  ['RECEIVED', 'COLLECTED', '', ''],
  ['RECEIVED', 'ISSUED', '', ''],
  ['ISSUED', 'ISSUED', 'PAY CANCEL', 'PAY CANCEL'],
  ['ISSUED', 'PORTFOLIO', '', ''],
])('%s items in %s', (direction, status, cheque, note) => {
  expect(availableChequeNoteActions(direction, status).join(' ')).toBe(cheque);
  expect(availableChequeNoteActions(direction, status, 'NOTE').join(' ')).toBe(note);
});

test('a new item keeps blank texts as null and is not due before its issue', () => {
  // bankName and description are left out on purpose: missing, blank and null texts must all end
  // as null. Both dates are equal, the earliest due date allowed.
  const item = {
    direction: 'RECEIVED',
    kind: 'CHEQUE',
    serialNumber: '0012',
    currentAccountId: someId,
    drawerName: '  ',
    bankBranch: null,
    accountNumber: ' 42 ',
    amount: '10.5',
    issueDate: '2024-03-01',
    dueDate: '2024-03-01',
  };
  expect(createChequeNoteRequestSchema.parse(item)).toEqual({
    ...item,
    drawerName: null,
    bankName: null,
    accountNumber: '42',
    description: null,
  });

  const broken = { ...item, serialNumber: ' ', amount: '0', dueDate: '2024-02-29' };
  // The date rule belongs to the whole object, yet it is reported beside the field errors, because
  // failed length or amount checks don't stop Zod from running it.
  expect(createChequeNoteRequestSchema.safeParse(broken).error?.issues).toMatchObject([
    { path: ['serialNumber'], message: 'Çek/senet numarası zorunludur.' },
    { path: ['amount'], message: 'Tutar sıfırdan büyük olmalıdır.' },
    { path: ['dueDate'], message: 'Vade tarihi düzenleme tarihinden önce olamaz.' },
  ]);
});

// COLLECT passes without an account, unlike DEPOSIT and PAY. '  ab  ' is six characters long but
// only two once trimmed, so it is too short as a reason.
test.each([
  [{ action: 'DEPOSIT', note: 'a' }, 'Hesap seçilmelidir.'],
  [{ action: 'PAY' }, 'Hesap seçilmelidir.'],
  [{ action: 'COLLECT' }, undefined],
  [{ action: 'ENDORSE' }, 'Ciro edilecek cari seçilmelidir.'],
  [{ action: 'ENDORSE', endorsedToId: someId }, undefined],
  [{ action: 'BOUNCE' }, 'Neden en az 3 karakter olmalıdır.'],
  [{ action: 'CANCEL', note: '  ab  ' }, 'Neden en az 3 karakter olmalıdır.'],
  [{ action: 'CANCEL', note: 'abc' }, undefined],
])('the action request %j', (request, message) => {
  const { error } = chequeNoteActionRequestSchema.safeParse({ date: '2024-03-01', ...request });
  // A valid request has no `error`, so both sides are undefined; otherwise exactly one issue is
  // expected.
  expect(error?.issues.map((issue) => issue.message)).toEqual(message && [message]);
});
