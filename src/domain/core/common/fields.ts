/*
 * Gathers the field rules that request schemas share, together with the Turkish messages they
 * answer with. Format checks are left to the identifier, decimal and calendar helpers; the schemas
 * here add trimming, limits and wording. Most text rules trim before they check, and refinements
 * judge a value without changing it, so phone numbers, tax numbers and IBANs keep their typed
 * grouping.
 */
import { isCalendarDay } from '@/lib';
import { decimalText } from './decimals';
import { isValidIban, isValidTaxIdentifier, isValidTrPhone } from './identifiers';
import { coercedNumber, coercedWholeNumber, schema, wholeNumber } from './schema';
import { z } from './zod';

/**
 * An amount, price, rate or quantity as it travels: ASCII digits with an optional decimal
 * point, no sign and no grouping.
 */
export type DecimalString = string;

export const messages = {
  required: 'Bu alan zorunludur.',
  email: 'Geçerli bir e-posta adresi giriniz.',
  phone: 'Geçerli bir telefon numarası giriniz.',
  taxIdentifier: 'Geçerli bir vergi numarası veya T.C. kimlik numarası giriniz.',
  iban: 'Geçerli bir IBAN giriniz.',
  money: 'Geçerli bir tutar giriniz.',
  quantity: 'Miktar sıfırdan büyük, geçerli bir sayı olmalıdır.',
  percentage: 'Yüzde değeri 0 ile 100 arasında olmalıdır.',
  date: 'Geçerli bir tarih giriniz.',
  code: 'Kod yalnızca harf, sayı, tire ve alt çizgi içerebilir.',
  passwordWeak: 'Şifre en az 8 karakter olmalı; büyük/küçük harf ve sayı içermelidir.',
} as const;

/**
 * A time may leave out its seconds but not its zone: "2024-02-29T10:00Z" fits, "2024-02-29T10:00"
 * doesn't. The pattern lets 2026-02-31 through, which is why the calendar check follows it.
 */
const isoForm = /^\d{4}-\d{2}-\d{2}(T([01]\d|2[0-3]):[0-5]\d(:[0-5]\d(\.\d+)?)?(Z|[+-]\d{2}:\d{2}))?$/;

/** A day that the calendar has, alone or with a time and a zone. */
const isIsoDate = (text: string) => isoForm.test(text) && isCalendarDay(text.slice(0, 10));

/**
 * An empty or blank text fails both rules and raises two messages, the required one first.
 */
export const emailSchema = schema(() => z.string().trim().min(1, messages.required).email(messages.email));

export const trPhoneSchema = schema(() =>
  z.string().trim().min(1, messages.required).refine(isValidTrPhone, messages.phone),
);

export const taxIdentifierSchema = schema(() =>
  z.string().trim().refine(isValidTaxIdentifier, messages.taxIdentifier),
);

export const ibanSchema = schema(() => z.string().trim().refine(isValidIban, messages.iban));

/**
 * Up to four decimals, kept as text so that no digits are lost to floating point.
 */
export const moneyAmountSchema = schema(() => decimalText(4, messages.money));

export const nonNegativeQuantitySchema = schema(() => decimalText(6, messages.quantity));

/**
 * The pattern also fits "0.000", so zero has to be refused by value.
 */
export const positiveQuantitySchema = schema(() =>
  nonNegativeQuantitySchema.refine((text) => Number(text) > 0, messages.quantity),
);

/**
 * Coercion turns "100.0" into 100 and a blank text into 0, which lies within the range.
 */
export const percentageSchema = schema(() =>
  coercedNumber().min(0, messages.percentage).max(100, messages.percentage),
);

export const isoDateSchema = schema(() => z.string().trim().refine(isIsoDate, messages.date));

export const codeSchema = schema(() =>
  z
    .string()
    .trim()
    .min(1, messages.required)
    .regex(/^[A-Za-z0-9_-]+$/, messages.code),
);

/**
 * The letter classes are ASCII, so "Ş" doesn't count as a capital. Each broken rule adds the same
 * message again, and nothing is trimmed, so blanks count towards the length.
 */
export const strongPasswordSchema = schema(() =>
  z
    .string()
    .min(8, messages.passwordWeak)
    .regex(/[a-z]/, messages.passwordWeak)
    .regex(/[A-Z]/, messages.passwordWeak)
    .regex(/[0-9]/, messages.passwordWeak),
);

/**
 * The country becomes "TR" only when it is absent; an empty text fails the length of two.
 */
export const addressSchema = schema(() =>
  z.object({
    line1: z.string().trim().min(1, messages.required),
    line2: z.string().trim().optional(),
    district: z.string().trim().min(1, messages.required),
    city: z.string().trim().min(1, messages.required),
    postalCode: z.string().trim().optional(),
    country: z.string().trim().length(2).default('TR'),
  }),
);
export type Address = z.infer<typeof addressSchema>;

/**
 * 52,428,800 bytes; a file of exactly this size still passes.
 */
const maxFileBytes = 50 * 1024 * 1024;

export const fileUploadMetaSchema = schema(() =>
  z.object({
    fileName: z.string().trim().min(1),
    mimeType: z.string().trim().min(1),
    sizeBytes: wholeNumber().positive().max(maxFileBytes, 'Dosya boyutu 50 MB üzerinde olamaz.'),
  }),
);
export type FileUploadMeta = z.infer<typeof fileUploadMetaSchema>;

/** What every list of the service takes. Its own queries add their filters to these fields. */
export const paginationQuerySchema = schema(() =>
  z.object({
    page: coercedWholeNumber().min(1).default(1),
    pageSize: coercedWholeNumber().min(1).max(200).default(25),
    search: z.string().trim().optional(),
    sortBy: z.string().trim().optional(),
    sortDir: z.enum(['asc', 'desc']).default('asc'),
  }),
);
export type PaginationQuery = z.infer<typeof paginationQuerySchema>;
