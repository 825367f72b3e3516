import type { z } from 'zod';
import { type PermissionKey, type Query, usePermissions, useQuery } from '@/data';
import { turkishLowerCase } from '@/lib';
import {
  CodeField,
  FieldRow,
  FormPanel,
  joinTexts,
  KeyValue,
  Panel,
  percent,
  pullToRefresh,
  QueryView,
  RateField,
  Screen,
  TextField,
  Toggle,
  useAction,
  useForm,
} from '@/ui';

/** A record without the flag is in use. */
type MasterRecord = { id: string; code: string; name: string; isActive?: boolean; rate?: string };

type MasterDataScreenProps<Request> = {
  /** Names one record. */
  title: string;
  /** The permission to add and switch records. */
  manage: PermissionKey;
  records: {
    list: () => Query<MasterRecord[]>;
    create: (request: Request) => Promise<unknown>;
    update: (id: string, changes: { isActive: boolean }) => Promise<unknown>;
  };
  schema: z.ZodType<Request, { code: string; name: string }>;
  /** The label of the rate, for records that have one. */
  rateLabel?: string;
};

/** Keeps a short list that product cards choose from: adds records, and takes them out of use. */
export function MasterDataScreen<Request>({ records, ...props }: MasterDataScreenProps<Request>) {
  const { title, manage } = props;
  const mayManage = usePermissions().can(manage);
  const { run } = useAction();
  // The forms keep these lists for minutes; whoever keeps the list itself sees what others do to it.
  const list = { ...records.list(), staleMs: undefined };
  const query = useQuery(list);

  return (
    <Screen {...pullToRefresh(query)}>
      {mayManage && <NewRecordPanel records={records} {...props} />}
      <QueryView query={query} empty={{ title: `${title} yok` }}>
        {(rows) => (
          <Panel>
            {rows.map(({ id, code, name, rate, isActive = true }) => {
              const label = joinTexts(`${code} — ${name}`, rate && percent(rate));
              const state = isActive ? 'Aktif' : 'Pasif';
              if (!mayManage) return <KeyValue key={id} label={label} value={state} />;
              const setActive = (isActive: boolean) =>
                run(id, () => records.update(id, { isActive }), {
                  fallback: 'Güncellenemedi.',
                });
              return <Toggle key={id} label={label} hint={state} value={isActive} onChange={setActive} />;
            })}
          </Panel>
        )}
      </QueryView>
    </Screen>
  );
}

function NewRecordPanel<Request>({ title, records, schema, rateLabel }: MasterDataScreenProps<Request>) {
  const kind = turkishLowerCase(title);
  const form = useForm({
    initialValues: { code: '', name: '', rate: '' },
    schema,
    validate: ({ code, name }) => ({
      code: !code.trim() && 'Kod ve ad zorunlu.',
      name: !name.trim() && 'Kod ve ad zorunlu.',
    }),
    submit: records.create,
    clearOnSave: true,
    success: (_, { name }) => `${name.trim()} eklendi.`,
    fallback: `${title} kaydedilemedi.`,
  });
  return (
    <FormPanel title={`Yeni ${kind}`} form={form} saveLabel="Ekle">
      <FieldRow>
        <CodeField label="Kod" required {...form.field('code')} />
        <TextField label="Ad" required {...form.field('name')} />
      </FieldRow>
      {rateLabel && <RateField label={rateLabel} {...form.field('rate')} />}
    </FormPanel>
  );
}
