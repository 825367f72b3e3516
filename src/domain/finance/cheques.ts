/*
 * Defines the vocabulary of cheques and promissory notes, the moves between their statuses, and
 * the shapes of the requests and queries about them. The transition table is the centre:
 * `availableChequeNoteActions` reads it to tell what can be done with an item, while the action
 * schema checks only what a request must carry. The two are independent, so a request that parses
 * says nothing about whether the item's present status allows the action. Union types are derived
 * from the constant lists, which keeps types, schemas and labels in step.
 */
import { isoDateSchema, paginationQuerySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { optionalText, textOrNull } from '../core/common/texts';
import { z } from '../core/common/zod';
import { positiveMoney } from './field-rules';

/** A cheque or a promissory note. */
export const chequeNoteKindSchema = schema(() => z.enum(['CHEQUE', 'NOTE']));
export type ChequeNoteKind = z.infer<typeof chequeNoteKindSchema>;

export const CHEQUE_NOTE_KIND_LABELS = labelled<ChequeNoteKind>({
  CHEQUE: 'Çek',
  NOTE: 'Senet',
});

export const chequeNoteDirectionSchema = schema(() => z.enum(['RECEIVED', 'ISSUED']));
export type ChequeNoteDirection = z.infer<typeof chequeNoteDirectionSchema>;

export const CHEQUE_NOTE_DIRECTION_LABELS = labelled<ChequeNoteDirection>({
  RECEIVED: 'Alınan',
  ISSUED: 'Verilen',
});

/** Received items enter in PORTFOLIO, issued ones in ISSUED. */
export const CHEQUE_NOTE_STATUSES = [
  'PORTFOLIO',
  'DEPOSITED',
  'COLLECTED',
  'ENDORSED',
  'BOUNCED',
  'PROTESTED',
  'RETURNED',
  'ISSUED',
  'PAID',
  'CANCELLED',
] as const;
export type ChequeNoteStatus = (typeof CHEQUE_NOTE_STATUSES)[number];
export const chequeNoteStatusSchema = schema(() => z.enum(CHEQUE_NOTE_STATUSES));

export const CHEQUE_NOTE_STATUS_LABELS = labelled<ChequeNoteStatus>({
  PORTFOLIO: 'Portföyde',
  DEPOSITED: 'Tahsilde (bankada)',
  COLLECTED: 'Tahsil edildi',
  ENDORSED: 'Ciro edildi',
  BOUNCED: 'Karşılıksız',
  PROTESTED: 'Protestolu',
  RETURNED: 'İade edildi',
  ISSUED: 'Ödenecek',
  PAID: 'Ödendi',
  CANCELLED: 'Geri alındı',
});

/** Items that still await an outcome; the status filter "OPEN" selects them. */
export const OPEN_CHEQUE_NOTE_STATUSES: readonly ChequeNoteStatus[] = ['PORTFOLIO', 'DEPOSITED', 'ISSUED'];

/**
 * The order matters: `availableChequeNoteActions` returns its result in this order.
 */
export const CHEQUE_NOTE_ACTIONS = [
  'DEPOSIT',
  'COLLECT',
  'ENDORSE',
  'BOUNCE',
  'PROTEST',
  'RETURN',
  'PAY',
  'CANCEL',
] as const;
/**
 * `CHEQUE_NOTE_TRANSITIONS` is a Record over this type, so an action added to the list doesn't
 * compile until it has a transition.
 */
export type ChequeNoteAction = (typeof CHEQUE_NOTE_ACTIONS)[number];
export const chequeNoteActionSchema = schema(() => z.enum(CHEQUE_NOTE_ACTIONS));

export const CHEQUE_NOTE_ACTION_LABELS = labelled<ChequeNoteAction>({
  DEPOSIT: 'Bankaya tahsile ver',
  COLLECT: 'Tahsil et',
  ENDORSE: 'Ciro et',
  BOUNCE: 'Karşılıksız',
  PROTEST: 'Protesto et',
  RETURN: 'Müşteriye iade',
  PAY: 'Öde',
  CANCEL: 'Geri al (iptal)',
});

/**
 * An action applies only when the item has this `direction` and its status is among `from`; `to`
 * is the status it leads to.
 */
export type ChequeNoteTransition = {
  direction: ChequeNoteDirection;
  from: readonly ChequeNoteStatus[];
  to: ChequeNoteStatus;
};

/**
 * COLLECTED, PROTESTED, RETURNED, PAID and CANCELLED stand in no `from`, so nothing leads out of
 * them. BOUNCED can only go on to PROTESTED, and as that is for notes alone, a bounced cheque has
 * no further action.
 */
export const CHEQUE_NOTE_TRANSITIONS: Record<ChequeNoteAction, ChequeNoteTransition> = {
  DEPOSIT: { direction: 'RECEIVED', from: ['PORTFOLIO'], to: 'DEPOSITED' },
  COLLECT: { direction: 'RECEIVED', from: ['PORTFOLIO', 'DEPOSITED'], to: 'COLLECTED' },
  ENDORSE: { direction: 'RECEIVED', from: ['PORTFOLIO'], to: 'ENDORSED' },
  // An endorsed item can come back unpaid.
  BOUNCE: { direction: 'RECEIVED', from: ['PORTFOLIO', 'DEPOSITED', 'ENDORSED'], to: 'BOUNCED' },
  PROTEST: {
    direction: 'RECEIVED',
    from: ['PORTFOLIO', 'DEPOSITED', 'ENDORSED', 'BOUNCED'],
    to: 'PROTESTED',
  },
  RETURN: { direction: 'RECEIVED', from: ['PORTFOLIO', 'DEPOSITED'], to: 'RETURNED' },
  PAY: { direction: 'ISSUED', from: ['ISSUED'], to: 'PAID' },
  CANCEL: { direction: 'ISSUED', from: ['ISSUED'], to: 'CANCELLED' },
};

/** Cheques are not protested. */
export const NOTE_ONLY_ACTIONS: readonly ChequeNoteAction[] = ['PROTEST'];

/** Their request must give a reason in `note`. */
export const CHEQUE_NOTE_REASON_ACTIONS: readonly ChequeNoteAction[] = [
  'BOUNCE',
  'PROTEST',
  'RETURN',
  'CANCEL',
];

/**
 * Filters the action list by the transition table and returns an empty array when nothing fits.
 * `kind` defaults to a cheque, so a caller with a note must pass 'NOTE' or PROTEST will be absent:
 * a received item in ENDORSED gives BOUNCE, and for a note BOUNCE and PROTEST.
 */
export function availableChequeNoteActions(
  direction: ChequeNoteDirection,
  status: ChequeNoteStatus,
  kind: ChequeNoteKind = 'CHEQUE',
): ChequeNoteAction[] {
  return CHEQUE_NOTE_ACTIONS.filter((action) => {
    const transition = CHEQUE_NOTE_TRANSITIONS[action];
    // The status alone doesn't settle it: a received item in ISSUED would match the `from` of PAY
    // and CANCEL, and only the direction rules them out.
    return (
      transition.direction === direction &&
      transition.from.includes(status) &&
      (kind === 'NOTE' || !NOTE_ONLY_ACTIONS.includes(action))
    );
  });
}

/**
 * The due date may equal the issue date but not precede it. Comparing the dates as strings works
 * because year, month and day stand in that order with fixed widths: '2024-02-29' sorts before
 * '2024-03-01'. The rule spans two fields, so it sits on the object, and `path` attaches its
 * message to the due date. The request carries no status.
 */
export const createChequeNoteRequestSchema = schema(() =>
  z
    .object({
      direction: chequeNoteDirectionSchema,
      kind: chequeNoteKindSchema,
      /** The number printed on the paper. */
      serialNumber: z.string().trim().min(1, 'Çek/senet numarası zorunludur.').max(40),
      currentAccountId: id(),
      drawerName: textOrNull(200),
      bankName: textOrNull(120),
      bankBranch: textOrNull(120),
      accountNumber: textOrNull(40),
      amount: positiveMoney(),
      issueDate: isoDateSchema,
      dueDate: isoDateSchema,
      description: textOrNull(500),
    })
    .refine((item) => item.dueDate >= item.issueDate, {
      path: ['dueDate'],
      error: 'Vade tarihi düzenleme tarihinden önce olamaz.',
    }),
);
/**
 * The type before parsing, as a sender writes it: bank and drawer texts may be left out here,
 * while the parsed result holds null for them.
 */
export type CreateChequeNoteRequest = z.input<typeof createChequeNoteRequestSchema>;

/**
 * What is required depends on the action, so the fields are optional and the refinements demand
 * them case by case. DEPOSIT and PAY need an account, but COLLECT may omit it. ENDORSE needs the
 * account it goes to. The actions in `CHEQUE_NOTE_REASON_ACTIONS` need a note of at least 3
 * characters; a missing note counts as length 0. Fields that an action doesn't need are not
 * refused.
 */
export const chequeNoteActionRequestSchema = schema(() =>
  z
    .object({
      action: chequeNoteActionSchema,
      date: isoDateSchema,
      /** The bank of a deposit, or where the money of a collection or payment enters or leaves. */
      cashAccountId: id().optional(),
      endorsedToId: id().optional(),
      note: optionalText(500),
    })
    .refine(({ action, cashAccountId }) => cashAccountId || (action !== 'DEPOSIT' && action !== 'PAY'), {
      path: ['cashAccountId'],
      error: 'Hesap seçilmelidir.',
    })
    .refine(({ action, endorsedToId }) => endorsedToId || action !== 'ENDORSE', {
      path: ['endorsedToId'],
      error: 'Ciro edilecek cari seçilmelidir.',
    })
    .refine(({ action, note = '' }) => note.length >= 3 || !CHEQUE_NOTE_REASON_ACTIONS.includes(action), {
      path: ['note'],
      error: 'Neden en az 3 karakter olmalıdır.',
    }),
);
export type ChequeNoteActionRequest = z.input<typeof chequeNoteActionRequestSchema>;

/**
 * 'OPEN' is accepted only as a filter: it is no status of an item but stands for those in
 * `OPEN_CHEQUE_NOTE_STATUSES`. An omitted `due` is parsed as 'all'.
 */
export const chequeNoteListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    direction: chequeNoteDirectionSchema.optional(),
    kind: chequeNoteKindSchema.optional(),
    status: z.enum([...CHEQUE_NOTE_STATUSES, 'OPEN']).optional(),
    /** Past due, or due within 7 or 30 days. */
    due: z.enum(['all', 'overdue', 'due7', 'due30']).default('all'),
    search: optionalText(100),
    currentAccountId: id().optional(),
    endorsedToId: id().optional(),
  }),
);
/**
 * As the input type, it lets callers omit `due`, which is always present after parsing.
 */
export type ChequeNoteListQuery = z.input<typeof chequeNoteListQuerySchema>;

export const CHEQUE_REPORT_GROUPS = ['STATUS', 'ACCOUNT', 'ENDORSEE', 'DUE_MONTH', 'BANK'] as const;
export type ChequeReportGroup = (typeof CHEQUE_REPORT_GROUPS)[number];

export const CHEQUE_REPORT_GROUP_LABELS = labelled<ChequeReportGroup>({
  STATUS: 'Durum',
  ACCOUNT: 'Cari (müşteri / tedarikçi)',
  ENDORSEE: 'Ciro edilen (ciranta)',
  DUE_MONTH: 'Vade ayı',
  BANK: 'Banka',
});

/**
 * Unlike the list query, `status` takes only a real status here, not 'OPEN'. Without `groupBy` the
 * report is grouped by status.
 */
export const chequeReportQuerySchema = schema(() =>
  z.object({
    groupBy: z.enum(CHEQUE_REPORT_GROUPS).default('STATUS'),
    direction: chequeNoteDirectionSchema.optional(),
    kind: chequeNoteKindSchema.optional(),
    status: chequeNoteStatusSchema.optional(),
    dueFrom: isoDateSchema.optional(),
    dueTo: isoDateSchema.optional(),
  }),
);
export type ChequeReportQuery = z.input<typeof chequeReportQuerySchema>;
