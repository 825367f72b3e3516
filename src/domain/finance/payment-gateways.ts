import { openTable } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { z } from '../core/common/zod';

/** The companies through which a company can collect card payments on an account of its own. */
export const PAYMENT_GATEWAYS = ['IYZICO', 'PAYTR'] as const;
export type PaymentGateway = (typeof PAYMENT_GATEWAYS)[number];
export const paymentGatewaySchema = schema(() => z.enum(PAYMENT_GATEWAYS));

export type PaymentGatewayInfo = {
  label: string;
  description: string;
  /** What the gateway asks for; each value travels in `credentials` under its key. */
  fields: readonly { key: string; label: string }[];
};

const unknownGateway = (label: string): PaymentGatewayInfo => ({ label, description: '', fields: [] });

export const PAYMENT_GATEWAY_INFO = openTable<PaymentGateway, PaymentGatewayInfo>(unknownGateway, {
  IYZICO: {
    label: 'iyzico',
    description: 'iyzico Ödeme Formu: kart, taksit ve 3D Secure iyzico sayfasında.',
    fields: [
      { key: 'apiKey', label: 'API anahtarı' },
      { key: 'secretKey', label: 'Gizli anahtar' },
    ],
  },
  PAYTR: {
    label: 'PayTR',
    description: 'PayTR iFrame API: kart, taksit ve 3D Secure PayTR ekranında.',
    fields: [
      { key: 'merchantId', label: 'Mağaza no (merchant_id)' },
      { key: 'merchantKey', label: 'Mağaza parola (merchant_key)' },
      { key: 'merchantSalt', label: 'Mağaza gizli anahtar (merchant_salt)' },
    ],
  },
});

/** The most card instalments that payers are offered; 1 is a single payment. */
export const MAX_INSTALLMENT_OPTIONS = [1, 2, 3, 6, 9, 12] as const;

export const updatePaymentGatewaySettingRequestSchema = schema(() =>
  z.object({
    provider: paymentGatewaySchema,
    /** Uses the gateway's test environment, where no real money moves. */
    testMode: z.boolean(),
    isEnabled: z.boolean(),
    /** The bank account that the collections go into. */
    cashAccountId: id('Banka hesabı seçin.').nullable(),
    maxInstallment: wholeNumber().refine(
      (count) => MAX_INSTALLMENT_OPTIONS.some((option) => option === count),
      'Geçersiz taksit sayısı.',
    ),
    /** Only newly typed values: keys left out keep what is stored. */
    credentials: z.record(z.string(), z.string().trim().max(500)).default({}),
  }),
);
export type UpdatePaymentGatewaySettingRequest = z.input<typeof updatePaymentGatewaySettingRequestSchema>;
