/*
 * Checks the whole input of a payment subscription. Fields have their own limits, and two further
 * rules compare fields: the end date with the next run, and the message with the send channel. The
 * frequency and channel tuples feed both the types and the schema's enums. The default message
 * holds the link placeholder that the second rule asks for, so it would pass as a typed message
 * too.
 */
import { isoDateSchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { nullableText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { positiveMoney } from './field-rules';

/** A subscription makes a payment link at a fixed frequency and can send it to the customer. */
export const SUBSCRIPTION_FREQUENCIES = ['WEEKLY', 'MONTHLY', 'QUARTERLY', 'YEARLY'] as const;
export type SubscriptionFrequency = (typeof SUBSCRIPTION_FREQUENCIES)[number];

export const SUBSCRIPTION_SEND_CHANNELS = ['NONE', 'SMS', 'EMAIL', 'WHATSAPP'] as const;
export type SubscriptionSendChannel = (typeof SUBSCRIPTION_SEND_CHANNELS)[number];

/**
 * By its label, NONE means that only the user is told and the customer is sent nothing.
 */
export const SUBSCRIPTION_SEND_LABELS = labelled<SubscriptionSendChannel>({
  NONE: 'Göndermeyin, yalnız bana bildirin',
  SMS: 'SMS ile müşteriye gönder',
  EMAIL: 'E-posta ile müşteriye gönder',
  WHATSAPP: 'WhatsApp ile müşteriye gönder',
});

/** Sent with the link of a subscription that has no message of its own. */
export const DEFAULT_SUBSCRIPTION_MESSAGE =
  'Sayın {{cari}}, {{donem}} dönemi {{aciklama}} ödemeniz {{tutar}}. Kartla ödemek için: {{odeme_linki}} (son gün {{son_gun}}) {{sirket}}';

/**
 * Dates in the form YYYY-MM-DD sort as text in calendar order, so `>=` can compare them; an end on
 * the day of the next run is allowed. With NONE a message needs no link, since nothing is sent.
 */
export const upsertPaymentSubscriptionRequestSchema = schema(() =>
  z
    .object({
      currentAccountId: id('Cari hesap seçin.'),
      /** Shown to the customer. */
      name: z.string().trim().min(2, 'Ad en az 2 karakter olmalıdır.').max(120),
      amount: positiveMoney(),
      frequency: z.enum(SUBSCRIPTION_FREQUENCIES),
      nextRunDate: isoDateSchema,
      endDate: isoDateSchema.nullish(),
      sendVia: z.enum(SUBSCRIPTION_SEND_CHANNELS).default('NONE'),
      /** Null or empty stands for the default message. */
      message: nullableText(1000),
      linkValidDays: wholeNumber().min(1).max(90).default(7),
      isActive: z.boolean().default(true),
    })
    .refine(({ endDate, nextRunDate }) => !endDate || endDate >= nextRunDate, {
      path: ['endDate'],
      error: 'Bitiş tarihi ilk tahsilat tarihinden önce olamaz.',
    })
    .refine(({ sendVia, message }) => sendVia === 'NONE' || !message || message.includes('{{odeme_linki}}'), {
      path: ['message'],
      error: 'Mesajda {{odeme_linki}} değişkeni olmalı.',
    }),
);
/**
 * `sendVia`, `linkValidDays` and `isActive` may be missing here and parse as NONE, 7 and true, so
 * a caller who wants an inactive subscription has to send false.
 */
export type UpsertPaymentSubscriptionRequest = z.input<typeof upsertPaymentSubscriptionRequestSchema>;
