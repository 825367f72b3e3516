/*
 * Takes down one cash movement, whose kind comes from the address and decides which fields are
 * shown. useCashEntry gets that kind with the route parameters and returns the form together with
 * what belongs around it, such as the account, the possible targets, the currency and the tax
 * share. A press on a kind chip writes `type` back to the address, and the screen renders again
 * from there. An entry tied to a trade document shows a notice in place of the chips, so its kind
 * cannot be switched in the form.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { CashAccountField, ShortTill } from '@/business/cash-account-field';
import { CurrentAccountField } from '@/business/current-account-field';
import { FileField } from '@/business/files/file-field';
import { Permission, usePermissions } from '@/data';
import { captureFromCamera, pickFromGallery } from '@/devices/pick-files';
import { CASH_ENTRIES, CASH_ENTRY_LABELS, type CashEntryKind } from '@/features/finance/cash-entry';
import {
  accountFieldOf,
  type CashEntryRouteParams,
  TAX_LABELS,
  useCashEntry,
} from '@/features/finance/use-cash-entry';
import { turkishLowerCase } from '@/lib';
import {
  AmountField,
  ChoiceChips,
  DateField,
  FormScreen,
  Muted,
  money,
  Notice,
  PickerField,
  TextField,
  useLocalAction,
} from '@/ui';

/**
 * The address can hold any text, so the kind is checked at run time against the keys of the
 * labels. Object.keys looks at own keys only; the `in` operator would also accept inherited names
 * such as "toString".
 */
const isKind = (type = ''): type is CashEntryKind => Object.keys(CASH_ENTRY_LABELS).includes(type);

/**
 * Stands outside the component, so the same array is handed on at each render.
 */
const RECEIPT_SOURCES = [
  { label: 'Fotoğraf çek', pick: captureFromCamera },
  { label: 'Galeriden seç', pick: pickFromGallery },
];

export default function NewCashTransactionScreen() {
  const params = useLocalSearchParams<CashEntryRouteParams>();
  // Stays in the address, by which a half-filled form is found again.
  const kind = isKind(params.type) ? params.type : 'EXPENSE';
  // Without a counterpartyLabel the kind has no current-account field. The account filter and the
  // amount's currency test the label too, so a counterparty left in the form by another kind has
  // no say in them.
  const { accountLabel, counterpartyLabel } = CASH_ENTRIES[kind];
  const kindLabel = CASH_ENTRY_LABELS[kind];
  // Income and expense share the category, project, department, tax and receipt fields, and for
  // them the description is required. Their amount includes the tax: an amount of 120 with a
  // taxAmount of 20 is shown as 100 without tax.
  const isCost = kind === 'INCOME' || kind === 'EXPENSE';

  const { can } = usePermissions();
  // Shared by the receipt field and the save button. While `busy` is not null saving is held back,
  // so an entry is not saved without a receipt that is still on its way.
  const upload = useLocalAction();
  // The account field shows the `cashAccountId` returned here, while a pick is written to the form
  // through setValues; ShortTill gets the same id, but only for kinds that take money out.
  // `targets` falls back to an empty list, and the receiving account of a transfer then has
  // nothing to choose from.
  const {
    form,
    costOptions,
    open,
    question,
    cashAccountId,
    targets = [],
    currency,
    amount,
    taxAmount,
  } = useCashEntry(kind, params);
  // Both lists count as empty until they are there, and an empty list hides its picker. The
  // category picker is shown regardless and has a text for having no entries.
  const { projects = [], departments = [] } = costOptions;
  // Despite its name the form value is an object with a currency, not a bare id. With a
  // counterparty in EUR only EUR accounts pass the filter; with no counterparty, or one without a
  // currency, every account does.
  const { currentAccountId: counterparty } = form.values;

  return (
    <FormScreen
      form={form}
      saveLabel={`${kindLabel} kaydet`}
      canSave={upload.busy === null}
      confirm={question}
      testID="cash-entry"
    >
      {params.tradeDocumentId ? (
        <>
          <Notice>{`${params.documentNumber ?? ''} faturasına bağlı ${turkishLowerCase(kindLabel)}.`}</Notice>
          {open && <Muted>{`Faturanın kalanı: ${open}`}</Muted>}
        </>
      ) : (
        <ChoiceChips
          label="Kayıt türü"
          labels={CASH_ENTRY_LABELS}
          value={kind}
          onChange={(type) => router.setParams({ type })}
        />
      )}
      {counterpartyLabel && (
        <CurrentAccountField
          label={counterpartyLabel}
          newType={kind === 'PAYMENT' ? 'SUPPLIER' : 'CUSTOMER'}
          {...form.field('currentAccountId')}
        />
      )}
      <CashAccountField
        label={accountLabel}
        // A debt is settled in its own currency.
        filter={(account) =>
          !counterpartyLabel || !counterparty?.currency || account.currency === counterparty.currency
        }
        value={cashAccountId}
        onChange={(id) => form.setValues({ cashAccountId: id })}
        error={form.errorOf(accountFieldOf(kind))}
      />
      {kind === 'TRANSFER' && (
        <CashAccountField
          label="Giriş hesabı"
          filter={({ id }) => targets.some((target) => target.id === id)}
          {...form.field('toCashAccountId')}
        />
      )}
      {isCost && (
        <>
          <PickerField
            label="Kategori"
            placeholder="Kategorisiz"
            allowClear
            source={costOptions.categorySource}
            empty="Henüz kategori yok. Kategoriler web veya masaüstünden tanımlanır."
            {...form.choice('categoryId')}
          />
          {projects.length > 0 && (
            <PickerField label="Proje" placeholder="Proje yok" allowClear {...form.choice('projectId')} />
          )}
          {departments.length > 0 && (
            <PickerField
              label="Departman (masraf merkezi)"
              placeholder="Seçilmedi"
              allowClear
              {...form.choice('departmentId')}
            />
          )}
        </>
      )}
      <AmountField
        label={isCost ? 'Tutar (KDV dahil)' : 'Tutar'}
        currency={(counterpartyLabel && counterparty?.currency) || currency}
        required
        {...form.field('amount')}
      />
      {kind !== 'COLLECTION' && kind !== 'INCOME' && <ShortTill accountId={cashAccountId} taken={amount} />}
      {isCost && <PickerField label="KDV" labels={TAX_LABELS} {...form.field('taxRate')} />}
      {taxAmount > 0 && (
        <Muted>
          {`KDV ${money(taxAmount, currency)} · KDV hariç ${money(Number(amount) - taxAmount, currency)}`}
        </Muted>
      )}
      <DateField label="Tarih (YYYY-AA-GG)" required {...form.field('transactionDate')} />
      <TextField
        label={isCost ? 'Açıklama' : 'Açıklama (isteğe bağlı)'}
        required={isCost}
        maxLength={500}
        {...form.field('description')}
      />
      {isCost && can(Permission.FILE_UPLOAD) && (
        <FileField
          label="Fiş / fatura fotoğrafı (isteğe bağlı)"
          sources={RECEIPT_SOURCES}
          upload={upload}
          fallback="Fiş yüklenemedi."
          {...form.field('receipt')}
        />
      )}
    </FormScreen>
  );
}
