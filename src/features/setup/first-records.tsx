/*
 * Offers the steps of the set-up guide that create a first warehouse, a cash or bank account and a
 * current account. Each checks a right of its own and shows a notice instead of the form when it
 * is missing. The warehouse form is built here, while the other two share theirs with the rest of
 * the app. `onDone` is called after a save.
 */
import { hasName, NewAccountFields, useNewAccount } from '@/business/new-account';
import { NewCashAccountFields, useNewCashAccount } from '@/business/new-cash-account';
import { inventory, Permission } from '@/data';
import { type CreateWarehouseRequest, createWarehouseRequestSchema } from '@/domain';
import type { SetupStepProps } from '@/shell/setup-status';
import { CodeField, InlineForm, Notice, RequirePermission, TextField, useForm } from '@/ui';

export const WarehouseStep = ({ onDone }: SetupStepProps) => (
  <RequirePermission
    permission={Permission.WAREHOUSE_MANAGE}
    refusal={<Notice>Depo eklemek için “Depo yönetimi” yetkisi gerekir.</Notice>}
  >
    <WarehouseForm onDone={onDone} />
  </RequirePermission>
);

function WarehouseForm({ onDone }: SetupStepProps) {
  const form = useForm({
    initialValues: { name: 'Merkez Depo', code: 'MERKEZ' },
    schema: createWarehouseRequestSchema,
    // The form has no fields for these two, so they are added to what was typed: a warehouse made
    // here is the main one.
    toRequest: (values): CreateWarehouseRequest => ({ ...values, isMain: true, warehouseType: 'MAIN' }),
    submit: inventory.warehouses.create,
  });
  const { code } = form.values;
  // Held in a variable because the `onChange` after the spread replaces the field's own and still
  // has to call it. "depo 1/a" becomes "DEPO1A". `toUpperCase` ignores the locale, so an "i" turns
  // into a plain "I", which the pattern keeps.
  const codeField = form.field('code');
  // A code typed only in barred characters ends up empty, and the button stays off.
  return (
    <InlineForm
      form={form}
      saveLabel="Depoyu oluştur"
      canSave={hasName(form) && code !== ''}
      onSaved={onDone}
    >
      <TextField label="Depo adı" {...form.field('name')} />
      <CodeField
        label="Depo kodu"
        hint="Harf, rakam, tire veya alt çizgi."
        maxLength={30}
        {...codeField}
        onChange={(typed) => codeField.onChange(typed.toUpperCase().replace(/[^A-Z0-9_-]/g, ''))}
      />
    </InlineForm>
  );
}

export const CashAccountStep = ({ onDone }: SetupStepProps) => (
  <RequirePermission
    permission={Permission.CASH_MANAGE}
    refusal={<Notice>Kasa veya banka hesabı eklemek için “Kasa yönetimi” yetkisi gerekir.</Notice>}
  >
    <CashAccountForm onDone={onDone} />
  </RequirePermission>
);

function CashAccountForm({ onDone }: SetupStepProps) {
  const form = useNewCashAccount();
  return (
    <InlineForm form={form} saveLabel="Hesabı oluştur" canSave={hasName(form)} onSaved={onDone}>
      <NewCashAccountFields form={form} />
    </InlineForm>
  );
}

export const CurrentAccountStep = ({ onDone }: SetupStepProps) => (
  <RequirePermission
    permission={Permission.CURRENT_ACCOUNT_CREATE}
    refusal={<Notice>Cari eklemek için “Cari oluşturma” yetkisi gerekir.</Notice>}
  >
    <CurrentAccountForm onDone={onDone} />
  </RequirePermission>
);

function CurrentAccountForm({ onDone }: SetupStepProps) {
  // As with the cash account, just the name decides here whether saving is offered.
  const form = useNewAccount();
  return (
    <InlineForm form={form} saveLabel="Cariyi oluştur" canSave={hasName(form)} onSaved={onDone}>
      <NewAccountFields form={form} />
    </InlineForm>
  );
}
