/*
 * Draws the inputs for the values that a new and a known account have in common, split into name,
 * tax and contact parts. The parts keep no state: each reads and writes the one form it is given
 * by spreading `form.field(...)` into an input. That is also how they influence each other, as the
 * kind chosen in the name part decides which labels and inputs the tax part shows.
 */
import type { ReactNode } from 'react';
import {
  CURRENT_ACCOUNT_KIND_LABELS,
  CURRENT_ACCOUNT_TYPE_LABELS,
  type CurrentAccountKind,
  type CurrentAccountType,
  taxIdentifierWarning,
} from '@/domain';
import { ChoiceField, CodeField, DigitsField, type Form, TextField } from '@/ui';
import type { ACCOUNT_CURRENCIES } from './accounts-api';
import { DuplicateWarning } from './duplicate-warning';

/** What is asked of every account, a new one or a known one. */
export type AccountValues = {
  kind: CurrentAccountKind;
  type: CurrentAccountType;
  name: string;
  legalName: string;
  taxIdentifier: string;
  taxOffice: string;
  phone: string;
  email: string;
  iban: string;
  groupId: string;
  paymentTermId: string;
  currency: keyof typeof ACCOUNT_CURRENCIES;
  riskLimit: string;
  tagIds: string[];
};

/**
 * An empty string stands for nothing typed or chosen, so inputs start with a defined value. The
 * object and its `tagIds` array are shared by whoever imports them, so a change has to make a new
 * array instead of pushing into this one.
 */
export const newAccount: AccountValues = {
  kind: 'CORPORATE',
  type: 'CUSTOMER',
  name: '',
  legalName: '',
  taxIdentifier: '',
  taxOffice: '',
  groupId: '',
  paymentTermId: '',
  currency: 'TRY',
  riskLimit: '',
  phone: '',
  email: '',
  iban: '',
  tagIds: [],
};

/** Where the choices come from, for a company that has none yet. */
export const NO_GROUPS = 'Henüz kategori yok. Cari Kategorileri ekranında ekleyin.';
export const NO_TERMS = 'Henüz ödeme koşulu yok. Web’de şirket ayarlarından ekleyin.';

type AccountFieldsProps = { form: Form<AccountValues> };

export const nameLabelOf = (kind: CurrentAccountKind) =>
  kind === 'INDIVIDUAL' ? 'Ad Soyad' : 'Ticari Unvan';

export function NameFields({ form, kindLabel }: AccountFieldsProps & { kindLabel: string }) {
  // Leaving out the input for `legalName` does not touch its value in the form: what was typed
  // under CORPORATE is not cleared here when the kind changes.
  const { kind } = form.values;
  return (
    <>
      <ChoiceField label={kindLabel} labels={CURRENT_ACCOUNT_KIND_LABELS} {...form.field('kind')} />
      <ChoiceField label="Cari Tipi" labels={CURRENT_ACCOUNT_TYPE_LABELS} {...form.field('type')} />
      <TextField label={nameLabelOf(kind)} required {...form.field('name')} />
      {kind === 'CORPORATE' && <TextField label="Yasal Unvan" {...form.field('legalName')} />}
    </>
  );
}

export function TaxFields({ form, accountId }: AccountFieldsProps & { accountId?: string }) {
  const { kind, name, phone, email, taxIdentifier } = form.values;
  // The error is taken out so that it can be combined with the warning, and so that the later
  // spread does not overwrite the result. A form error wins; the warning shows only while that
  // error is null or undefined.
  const { error, ...input } = form.field('taxIdentifier');
  return (
    <>
      <DigitsField
        label={kind === 'INDIVIDUAL' ? 'T.C. Kimlik No' : 'Vergi No'}
        maxDigits={11}
        error={error ?? taxIdentifierWarning(taxIdentifier)}
        {...input}
      />
      <DuplicateWarning
        taxIdentifier={taxIdentifier}
        name={name}
        phone={phone}
        email={email}
        excludeId={accountId}
      />
      {kind === 'CORPORATE' && <TextField label="Vergi Dairesi" {...form.field('taxOffice')} />}
    </>
  );
}

/** How to reach the account, and where to pay it. */
export function ContactFields({ form, children }: AccountFieldsProps & { children?: ReactNode }) {
  // The children come between the e-mail and the IBAN, so a page can add its own ways of contact
  // before the payment details.
  return (
    <>
      <TextField label="Telefon" keyboardType="phone-pad" {...form.field('phone')} />
      <TextField label="E-posta" keyboardType="email-address" {...form.field('email')} />
      {children}
      <CodeField label="IBAN" {...form.field('iban')} />
    </>
  );
}
