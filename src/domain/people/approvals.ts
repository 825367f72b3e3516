import { labelled, openTable } from '../core/common/open-table';
import { coercedNumber, id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import type { CompanyModuleKey } from '../core/company-modules';

/** The operations that a company can hold until somebody approves them. */
export const APPROVAL_SUBJECTS = [
  'SALES_ORDER_CONFIRM',
  'PURCHASE_ORDER_CONFIRM',
  'SALES_INVOICE_POST',
  'PURCHASE_INVOICE_POST',
  'CASH_PAYMENT',
] as const;
export type ApprovalSubject = (typeof APPROVAL_SUBJECTS)[number];

export type ApprovalSubjectMeta = {
  label: string;
  /** The moment at which the operation waits. */
  description: string;
  /** Without this module the company has no such operations. */
  module: CompanyModuleKey;
};

const unknownSubject = (label: string): ApprovalSubjectMeta => ({ label, description: '', module: 'sales' });

export const APPROVAL_SUBJECT_META = openTable<ApprovalSubject, ApprovalSubjectMeta>(unknownSubject, {
  SALES_ORDER_CONFIRM: {
    label: 'Satış siparişi onayı',
    description: 'Sipariş “Onaylandı” yapılmadan önce',
    module: 'sales',
  },
  PURCHASE_ORDER_CONFIRM: {
    label: 'Satın alma siparişi onayı',
    description: 'Tedarikçi siparişi onaylanmadan önce',
    module: 'sales',
  },
  SALES_INVOICE_POST: {
    label: 'Satış faturası',
    description: 'Fatura kesinleştirilmeden önce',
    module: 'sales',
  },
  PURCHASE_INVOICE_POST: {
    label: 'Alış faturası',
    description: 'Alış faturası kesinleştirilmeden önce',
    module: 'sales',
  },
  CASH_PAYMENT: {
    label: 'Ödeme (kasa/banka)',
    description: 'Cariye ödeme yapılmadan önce; onaylanınca otomatik işlenir',
    module: 'finance',
  },
});

/** Where the service carries an approved operation out by itself, it ends EXECUTED or FAILED. */
export const APPROVAL_STATUSES = [
  'PENDING',
  'APPROVED',
  'REJECTED',
  'CANCELLED',
  'EXECUTED',
  'FAILED',
] as const;
export type ApprovalStatus = (typeof APPROVAL_STATUSES)[number];

export const APPROVAL_STATUS_LABELS = labelled<ApprovalStatus>({
  PENDING: 'Onay bekliyor',
  APPROVED: 'Onaylandı',
  REJECTED: 'Reddedildi',
  CANCELLED: 'Geri çekildi',
  EXECUTED: 'Onaylandı ve işlendi',
  FAILED: 'Onaylandı, işlenemedi',
});

/** A company has one rule for each subject. */
export const approvalRuleRequestSchema = schema(() =>
  z.object({
    subject: z.enum(APPROVAL_SUBJECTS),
    /** From this amount on the operation waits. */
    minAmount: coercedNumber().min(0).max(1_000_000_000),
    approverIds: z.array(id()).min(1, 'En az bir onaylayıcı seçin.').max(20),
    isActive: z.boolean().default(true),
  }),
);
export type ApprovalRuleRequest = z.input<typeof approvalRuleRequestSchema>;

export const approvalListQuerySchema = schema(() =>
  z.object({
    /** What waits for the user's decision, the user's own requests, or everybody's. */
    box: z.enum(['inbox', 'mine', 'all']).default('inbox'),
    status: z.enum(APPROVAL_STATUSES).optional(),
  }),
);
export type ApprovalListQuery = z.input<typeof approvalListQuerySchema>;

/** For approvals and rejections alike. */
export const approvalDecisionRequestSchema = schema(() => z.object({ note: optionalText(500) }));
export type ApprovalDecisionRequest = z.input<typeof approvalDecisionRequestSchema>;
