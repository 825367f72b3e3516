import {
  PAYMENT_GATEWAY_INFO,
  type PaymentGateway,
  updatePaymentGatewaySettingRequestSchema,
} from '@/domain';
import { invalidField } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, put, requireMember } from '../route';

export type GatewaySetting = {
  provider: PaymentGateway | null;
  isEnabled: boolean;
  testMode: boolean;
  /** The bank account that the payments go into. */
  cashAccountId: string | null;
  maxInstallment: number;
  /** The credentials that the company has entered, of whichever gateway. No payment is taken here: their values aren't kept. */
  storedCredentialKeys: string[];
};

export const noGateway: GatewaySetting = {
  provider: null,
  isEnabled: false,
  testMode: true,
  cashAccountId: null,
  maxInstallment: 1,
  storedCredentialKeys: [],
};

function view({ paymentGateway }: CompanyRecords) {
  const { provider, storedCredentialKeys } = paymentGateway;
  const fields = provider ? PAYMENT_GATEWAY_INFO[provider].fields : [];
  return {
    ...paymentGateway,
    storedCredentialKeys: storedCredentialKeys.filter((key) => fields.some((field) => field.key === key)),
    paytrNotificationUrl: 'https://api.kelvora.example/api/v1/payments/paytr/notify',
  };
}

/** Credentials that are left out or empty keep those that are stored. */
function save({ records, body }: MemberContext) {
  const { credentials, ...setting } = body(updatePaymentGatewaySettingRequestSchema);
  const { cashAccountId } = setting;
  if (cashAccountId && records.cashAccounts.find(cashAccountId)?.kind !== 'BANK') {
    throw invalidField('cashAccountId', 'Banka hesabı seçin.');
  }
  const entered = Object.keys(credentials).filter((key) => credentials[key]);
  const known = records.paymentGateway.storedCredentialKeys;
  records.paymentGateway = { ...setting, storedCredentialKeys: [...new Set([...known, ...entered])] };
  return view(records);
}

export const paymentGatewayRoutes = [
  get('settings/payment-gateway', requireMember('settings.view'), ({ records }) => view(records)),
  put('settings/payment-gateway', requireMember('settings.update'), save),
];
