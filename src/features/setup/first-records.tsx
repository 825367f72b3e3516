import { hasName, NewAccountFields, useNewAccount } from '@/business/new-account';
import { createWrites, inventory, Permission } from '@/data';
import {
  type CashAccountKind,
  type CreateCashAccountRequest,
  type CreateWarehouseRequest,
  createCashAccountRequestSchema,
  createWarehouseRequestSchema,
} from '@/domain';
import type { SetupStepProps } from '@/shell/setup-status';
import {
  AmountField,
  ChoiceField,
  CodeField,
  InlineForm,
  Notice,
  RequirePermission,
  TextField,
  useForm,
} from '@/ui';

const { post } = createWrites('finance:', 'setup:status:');

/** Whether a name is long enough for the service. */
const isName = (name: string) => name.trim().length >= 2;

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
    toRequest: (values): CreateWarehouseRequest => ({ ...values, isMain: true, warehouseType: 'MAIN' }),
    submit: inventory.warehouses.create,
  });
  const { name, code } = form.values;
  const codeField = form.field('code');
  return (
    <InlineForm form={form} saveLabel="Depoyu oluştur" canSave={isName(name) && code !== ''} onSaved={onDone}>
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

const CASH_ACCOUNT_KINDS = { CASH: 'Kasa', BANK: 'Banka' } as const;
const USUAL_NAMES: Record<CashAccountKind, string> = { CASH: 'Merkez Kasa', BANK: 'Banka Hesabı' };
const FIRST_CASH_ACCOUNT: { kind: CashAccountKind; name: string; openingBalance: string } = {
  kind: 'CASH',
  name: USUAL_NAMES.CASH,
  openingBalance: '',
};

function CashAccountForm({ onDone }: SetupStepProps) {
  const form = useForm({
    initialValues: FIRST_CASH_ACCOUNT,
    schema: createCashAccountRequestSchema,
    toRequest: (values): CreateCashAccountRequest => ({ ...values, currency: 'TRY' }),
    submit: (request) => post('cash-accounts', request),
  });
  const { kind, name } = form.values;
  return (
    <InlineForm form={form} saveLabel="Hesabı oluştur" canSave={isName(name)} onSaved={onDone}>
      <ChoiceField
        label="Hesap türü"
        labels={CASH_ACCOUNT_KINDS}
        value={kind}
        // A name that the user has given stays.
        onChange={(next) =>
          form.setValues({ kind: next, name: name === USUAL_NAMES[kind] ? USUAL_NAMES[next] : name })
        }
      />
      <TextField label="Hesap adı" {...form.field('name')} />
      <AmountField
        label={kind === 'CASH' ? 'Kasada şu an bulunan para (₺)' : 'Hesapta şu an bulunan para (₺)'}
        {...form.field('openingBalance')}
      />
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
  const form = useNewAccount();
  return (
    <InlineForm form={form} saveLabel="Cariyi oluştur" canSave={hasName(form)} onSaved={onDone}>
      <NewAccountFields form={form} />
    </InlineForm>
  );
}
