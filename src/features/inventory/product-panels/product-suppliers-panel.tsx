/*
 * Shows a product's suppliers as cards and edits their terms in one sheet that serves both adding
 * and changing. The panel's state says which sheet is open: an empty object is a new supplier, one
 * with a supplier is its stored terms, undefined is no sheet. In a new sheet the user searches for
 * an account first, and the panel answers whether the sheet may go on with it or has to give way
 * to terms that are stored already. Purchase prices need the right to view costs, and changes need
 * the right to update products.
 */
import { useState } from 'react';
import {
  type CurrentAccountListItem,
  entryOf,
  inventory,
  Permission,
  type ProductSupplier,
  unitOptions,
  usePermissions,
  useQuery,
  useUnits,
} from '@/data';
import { createProductSupplierRequestSchema, updateProductSupplierRequestSchema } from '@/domain';
import { useWayTo } from '@/shell/screens/can-open';
import {
  AmountField,
  Button,
  CodeField,
  ConfirmAction,
  DecimalField,
  FieldRow,
  FormSheet,
  KeyValue,
  KeyValues,
  LinkRow,
  Muted,
  money,
  PickerField,
  QueryView,
  qty,
  RecordCard,
  SearchField,
  StatusBadge,
  TextField,
  Toggle,
  useDebounced,
  useEditForm,
} from '@/ui';
import { useMayViewCosts } from '../products/use-may-view-costs';
import { supplierAccounts } from './product-panels-api';

type ProductSuppliersPanelProps = { productId: string };

/** From whom a product is bought, and on what terms. */
export function ProductSuppliersPanel({ productId }: ProductSuppliersPanelProps) {
  const { can } = usePermissions();
  const mayChange = can(Permission.PRODUCT_UPDATE);
  const suppliers = useQuery(inventory.productSuppliers.list(productId));
  const [open, setOpen] = useState<{ supplier?: ProductSupplier }>();
  const [removed, setRemoved] = useState<ProductSupplier>();

  return (
    <QueryView query={suppliers}>
      {(all) => (
        <>
          {mayChange && <Button label="+ Tedarikçi ekle" variant="secondary" onPress={() => setOpen({})} />}
          {all.length === 0 && <Muted>Bu ürün için tedarikçi tanımlanmadı.</Muted>}
          {all.map((supplier) => (
            <SupplierCard
              key={supplier.id}
              supplier={supplier}
              onEdit={mayChange && (() => setOpen({ supplier }))}
              onRemove={mayChange && (() => setRemoved(supplier))}
            />
          ))}
          {open && (
            <SupplierSheet
              key={open.supplier?.id}
              productId={productId}
              {...open}
              onChoose={({ id }) => {
                // The search finds accounts, so the match is on currentAccountId. The supplier
                // entry has an id of its own, which is used to update and remove it.
                const supplier = all.find(({ currentAccountId }) => currentAccountId === id);
                // This changes the sheet's key from undefined to the supplier's id, so React
                // mounts a new sheet that starts from the stored terms. Without the key, the old
                // sheet would keep its empty account and go on showing the search.
                if (supplier) setOpen({ supplier });
                return supplier === undefined;
              }}
              onClose={() => setOpen(undefined)}
            />
          )}
          <ConfirmAction
            visible={removed !== undefined}
            title="Tedarikçi kaldırılsın mı?"
            description={`${removed?.supplierName} bu üründen kaldırılacak.`}
            confirmLabel="Kaldır"
            destructive
            action={() => inventory.productSuppliers.remove(productId, removed?.id ?? '')}
            fallback="Tedarikçi kaldırılamadı."
            onClose={() => setRemoved(undefined)}
          />
        </>
      )}
    </QueryView>
  );
}

type SupplierCardProps = {
  supplier: ProductSupplier;
  /**
   * With false the card leaves the button out, so the panel alone decides who may change
   * something.
   */
  onEdit: false | (() => void);
  onRemove: false | (() => void);
};

function SupplierCard({ supplier, onEdit, onRemove }: SupplierCardProps) {
  // A supplier carries just the id of its purchase unit. While the units load, or when none
  // matches, the card shows the text for the base unit.
  const units = useUnits();
  const wayTo = useWayTo();
  // Without this right the price value is false; with it, a supplier that has no price gets a
  // dash. A price without a currency is shown in TRY.
  const mayViewCosts = useMayViewCosts();
  const { supplierName, purchasePrice, currency, purchaseUnitId, leadTimeDays } = supplier;
  // The button to the account is left out when wayTo has nothing to offer.
  const openAccount = wayTo(`/current-accounts/${supplier.currentAccountId}`);
  return (
    <RecordCard
      title={supplierName}
      badge={supplier.isPreferred && <StatusBadge label="Varsayılan" tone="info" />}
      lines={[
        <KeyValues
          key="terms"
          values={{
            'Cari kod': supplier.supplierCode,
            'Tedarikçi ürün kodu': supplier.supplierProductCode || '—',
            'Alış birimi': units.data?.find(({ id }) => id === purchaseUnitId)?.name ?? 'Ana birim',
            'Son alış fiyatı':
              mayViewCosts && (purchasePrice ? money(purchasePrice, currency ?? 'TRY') : '—'),
            'Asgari sipariş': qty(supplier.minOrderQuantity),
            'Teslim süresi': qty(leadTimeDays, 'gün'),
            Öncelik: supplier.priority ?? '—',
          }}
        />,
      ]}
      actions={[
        openAccount && { label: 'Cari hesaba git', onPress: openAccount },
        onEdit && { label: 'Düzenle', onPress: onEdit },
        onRemove && { label: 'Kaldır', destructive: true, onPress: onRemove },
      ]}
    />
  );
}

/**
 * What a new supplier starts with. Numbers are text here because their fields edit text. No field
 * shows currentAccountId: the search fills it in, validate looks at it and create sends it.
 */
const emptyTerms = {
  currentAccountId: '',
  supplierProductCode: '',
  purchaseUnitId: '',
  purchasePrice: '',
  currency: 'TRY',
  minOrderQuantity: '',
  leadTimeDays: '',
  priority: '',
  isPreferred: false,
};

type SupplierSheetProps = {
  productId: string;
  supplier?: ProductSupplier;
  /** Answers whether the product doesn't have the account as its supplier yet; else the stored terms open. */
  onChoose: (account: CurrentAccountListItem) => boolean;
  onClose: () => void;
};

function SupplierSheet({ productId, supplier, onChoose, onClose }: SupplierSheetProps) {
  const units = useUnits();
  const mayViewCosts = useMayViewCosts();
  // Holds what the line at the top of the sheet shows. Stored terms have it from the start, so the
  // search isn't drawn and their account can't be exchanged. In a new sheet the search stays until
  // a choice is accepted.
  const [account, setAccount] = useState<Pick<CurrentAccountListItem, 'code' | 'name'> | undefined>(
    supplier && { code: supplier.supplierCode, name: supplier.supplierName },
  );
  const form = useEditForm({
    record: supplier ?? null,
    query: supplier ? entryOf(inventory.productSuppliers.list(productId), supplier.id) : null,
    initialValues: emptyTerms,
    // Turns both values into text for their fields: 12 becomes "12". A missing value becomes an
    // empty text, where String alone would write "undefined" or "null" into the field.
    toValues: ({ leadTimeDays, priority }) => ({
      leadTimeDays: String(leadTimeDays ?? ''),
      priority: String(priority ?? ''),
    }),
    choices: { purchaseUnitId: unitOptions(units.data) },
    schema: supplier ? updateProductSupplierRequestSchema : createProductSupplierRequestSchema,
    // A currency typed as "usd" is sent as "USD".
    toRequest: (values) => ({ ...values, currency: values.currency.toUpperCase() }),
    // The account has no field that could report it missing, so it is checked here: an empty id
    // gives the message, a chosen one gives false, which is no error.
    validate: ({ currentAccountId }) => ({
      currentAccountId: !currentAccountId && 'Tedarikçi cari hesap seçin.',
    }),
    // The account is added to the request here because only a new entry has to name it; an update
    // finds its entry by id.
    create: (request, { currentAccountId }) =>
      inventory.productSuppliers.create(productId, { ...request, currentAccountId }),
    update: (request, { id }) => inventory.productSuppliers.update(productId, id, request),
    fallback: 'Tedarikçi kaydedilemedi.',
  });

  return (
    <FormSheet title={form.record ? 'Tedarikçiyi düzenle' : 'Tedarikçi ekle'} form={form} onClose={onClose}>
      {account ? (
        <KeyValue label="Tedarikçi" value={`${account.code} — ${account.name}`} emphasize />
      ) : (
        <SupplierSearch
          onSelect={(chosen) => {
            // When the panel has switched to stored terms, this sheet is about to be replaced, so
            // it stops before it takes over the account.
            if (!onChoose(chosen)) return;
            setAccount(chosen);
            // Sets the account together with its currency. An account in USD turns the initial TRY
            // into USD, and one without a currency leaves what the form has.
            form.setValues(({ currency }) => ({
              currentAccountId: chosen.id,
              currency: chosen.currency || currency,
            }));
          }}
        />
      )}
      <TextField label="Tedarikçi ürün kodu" maxLength={60} {...form.field('supplierProductCode')} />
      <PickerField
        label="Alış birimi"
        allowClear
        placeholder="Ana birim"
        source={units}
        {...form.choice('purchaseUnitId')}
      />
      <FieldRow>
        {mayViewCosts && <AmountField label="Son alış fiyatı" {...form.field('purchasePrice')} />}
        <CodeField label="Para birimi" maxLength={3} {...form.field('currency')} />
      </FieldRow>
      <DecimalField label="Asgari sipariş miktarı" {...form.field('minOrderQuantity')} />
      <FieldRow>
        <TextField label="Teslim süresi (gün)" keyboardType="number-pad" {...form.field('leadTimeDays')} />
        <TextField label="Öncelik (1 = en yüksek)" keyboardType="number-pad" {...form.field('priority')} />
      </FieldRow>
      <Toggle label="Varsayılan tedarikçi" {...form.field('isPreferred')} />
    </FormSheet>
  );
}

/**
 * Limits the rows that are drawn: of 20 accounts found, the first 8 appear, and a longer search
 * text is the way to the others.
 */
const MOST_FOUND = 8;

type SupplierSearchProps = { onSelect: (account: CurrentAccountListItem) => void };

function SupplierSearch({ onSelect }: SupplierSearchProps) {
  const [search, setSearch] = useState('');
  // The text is trimmed before it is debounced, so a space typed at the end changes neither the
  // text nor the query.
  const accounts = useQuery(supplierAccounts(useDebounced(search.trim(), 350)));
  return (
    <>
      <SearchField label="Tedarikçi cari hesap ara" value={search} onChange={setSearch} />
      <Muted>Yalnızca Tedarikçi veya Müşteri + Tedarikçi türündeki hesaplar listelenir.</Muted>
      <QueryView query={accounts}>
        {(found) =>
          found
            .slice(0, MOST_FOUND)
            .map((account) => (
              <LinkRow
                key={account.id}
                title={`${account.code} — ${account.name}`}
                onPress={() => onSelect(account)}
              />
            ))
        }
      </QueryView>
    </>
  );
}
