/*
 * Lays out the form for a new expense voucher, with live totals at the bottom. State, totals and
 * completeness come from `useVoucherForm`; this code binds them to fields and decides which ones
 * show. The fields appear inside a `FormScreen`, or give way to other content for a while, and the
 * values outlast that because the hook is called above both branches.
 */
import type { ReactNode } from 'react';
import { CashAccountField, ShortTill } from '@/business/cash-account-field';
import { CurrentAccountField } from '@/business/current-account-field';
import { LineList } from '@/business/lines/line-list';
import { addLine } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import { View } from '@/design-system';
import {
  EXPENSE_VOUCHER_BASIS_LABELS,
  EXPENSE_VOUCHER_RATE_PRESETS,
  EXPENSE_VOUCHER_SETTLEMENT_LABELS,
} from '@/domain';
import {
  AmountField,
  Button,
  ButtonRow,
  Chip,
  DateField,
  DecimalField,
  DigitsField,
  FieldMessage,
  FieldRow,
  FoldedFields,
  FormScreen,
  joinTexts,
  KeyValue,
  kitStyles,
  money,
  Panel,
  PickerField,
  percent,
  qty,
  RateField,
  Screen,
  SectionTitle,
  TextField,
  useLastingDraft,
  useSaveAndLeave,
} from '@/ui';
import type { ExpenseVoucher } from './expense-vouchers-api';
import { addProduct, isBlankLine, newVoucherLine, useVoucherForm } from './use-voucher-form';

const WITHHOLDING = 'Gelir vergisi stopajı (%)';

/**
 * Takes CASH out of the labels, for users who may not pay from cash. The form starts them on
 * ACCOUNT, so the preselected value is among those offered.
 */
const { CASH: _, ...LATER } = EXPENSE_VOUCHER_SETTLEMENT_LABELS;

type VoucherFormProps = {
  /** Stands above the fields. */
  head: ReactNode;
  /** What shows in place of the fields for a while; they keep what was typed. */
  instead?: ReactNode;
  /**
   * Closing without an issued voucher passes nothing, so a caller has to allow for undefined.
   */
  onClose: (issued?: ExpenseVoucher) => void;
};

export function VoucherForm({ head, instead, onClose }: VoucherFormProps) {
  const { form, lines, mayPay, rate, totals, hasProducts, isComplete, categories, warehouses } =
    useVoucherForm();
  useLastingDraft(form.values);
  const { currentAccountId: account, amountBasis, settlement } = form.values;
  // Changes only the label of the unit price. On switching the basis the typed numbers stay and
  // are read anew: 1.000 at 20% is a gross of 1.000 with 800 to pay, or a net of 1.000 with a
  // gross of 1.250.
  const isGross = amountBasis === 'GROSS';
  // Several fields depend on others. A rate chip is selected by comparing numbers, so typing a
  // preset's rate lights up its chip too. A product line's description is locked, as it comes from
  // the product. The warehouse shows under the same condition under which `toRequest` sends it.
  // `ShortTill` gets the net, because the withheld tax doesn't leave the cash account. A line's
  // value is quantity × unit price in the chosen basis, so with net prices the lines add up to the
  // net and not to the gross.
  const fields = (
    <>
      <DateField label="Tarih" required {...form.field('documentDate')} />
      <CurrentAccountField
        label="Cari hesap (isteğe bağlı)"
        required={false}
        {...form.field('currentAccountId')}
      />
      <TextField
        label="Malı satan / işi yapan"
        maxLength={150}
        placeholder={account ? 'Boş bırakılırsa cari unvanı' : 'Ad soyad'}
        {...form.field('personName')}
      />
      <DigitsField label="T.C. kimlik / vergi no" maxDigits={11} {...form.field('personTaxId')} />
      <FoldedFields
        title={WITHHOLDING}
        holds={joinTexts(percent(rate), EXPENSE_VOUCHER_BASIS_LABELS[amountBasis])}
        errors={[form.errorOf('withholdingRate')]}
      >
        <View role="radiogroup" aria-label={WITHHOLDING} style={kitStyles.wrapRow}>
          {EXPENSE_VOUCHER_RATE_PRESETS.map((preset) => (
            <Chip
              key={preset}
              label={percent(preset)}
              selected={preset === rate}
              onPress={() => form.setValues({ withholdingRate: String(preset) })}
            />
          ))}
        </View>
        <RateField label="Stopaj oranı (%)" selectTextOnFocus {...form.field('withholdingRate')} />
        <PickerField
          label="Tutar girişi"
          labels={EXPENSE_VOUCHER_BASIS_LABELS}
          {...form.field('amountBasis')}
        />
      </FoldedFields>

      <SectionTitle>Satırlar</SectionTitle>
      <LineList
        {...lines}
        summary={({ description, quantity, unitPrice }, position) => ({
          title: `${position}. ${description}`,
          detail: `${qty(quantity)} × ${money(unitPrice)}`,
          value: money(Number(quantity) * Number(unitPrice)),
        })}
        heading={(_, position) => `${position}. satır`}
        isBlank={isBlankLine}
        minLines={1}
      >
        {({ productId, quantityHint }, { field, position }) => (
          <>
            <TextField
              label={`${position}. satır açıklama`}
              maxLength={300}
              editable={!productId}
              {...field('description')}
            />
            <FieldRow>
              <DecimalField label="Miktar" hint={quantityHint} selectTextOnFocus {...field('quantity')} />
              <AmountField label={isGross ? 'Birim fiyat' : 'Net birim fiyat'} {...field('unitPrice')} />
            </FieldRow>
          </>
        )}
      </LineList>
      <ButtonRow>
        <Button
          label="Satır ekle"
          variant="secondary"
          onPress={() => lines.updateLines(addLine(newVoucherLine()))}
        />
        <ProductButton
          label="Stoktan ürün ekle"
          many
          onPick={(pick) => lines.updateLines(addProduct(pick))}
        />
      </ButtonRow>
      {hasProducts && (
        <PickerField label="Giriş deposu" source={warehouses} {...form.choice('warehouseId')} />
      )}

      <PickerField
        label="Ödeme"
        labels={mayPay ? EXPENSE_VOUCHER_SETTLEMENT_LABELS : LATER}
        {...form.field('settlement')}
      />
      {settlement === 'CASH' && (
        <>
          <CashAccountField
            label="Ödenen kasa / banka"
            filter={({ currency }) => currency === 'TRY'}
            {...form.field('cashAccountId')}
          />
          <ShortTill accountId={form.values.cashAccountId} taken={totals.net} />
        </>
      )}
      <PickerField
        label="Gider kategorisi"
        placeholder="Kategorisiz"
        allowClear
        source={categories}
        {...form.choice('categoryId')}
      />
      <FieldMessage error={form.errorOf('lines')} />
      <Panel>
        <KeyValue sum label="Brüt" value={money(totals.gross.toFixed(2))} />
        <KeyValue sum label="Stopaj" value={money(totals.withholding.toFixed(2))} />
        <KeyValue sum label="Ödenecek net" value={money(totals.net.toFixed(2))} emphasize />
      </Panel>
    </>
  );
  // The fields are unmounted here, but their values live in `form`, so they are back as they were
  // once `instead` is gone. `Aside` is given the form to go on guarding it.
  if (instead) {
    return (
      <Aside form={form}>
        {head}
        {instead}
      </Aside>
    );
  }
  // `isComplete` only governs the save button; the schema in `useVoucherForm` still applies to the
  // request.
  return (
    <FormScreen
      form={form}
      saveLabel="Pusulayı düzenle"
      cancelLabel="Vazgeç"
      canSave={isComplete}
      onClose={onClose}
      testID="voucher-form"
    >
      {head}
      {fields}
    </FormScreen>
  );
}

/**
 * Takes its form type from `useSaveAndLeave`, so the two can't drift apart.
 */
type AsideProps = { form: Parameters<typeof useSaveAndLeave>[0]; children: ReactNode };

/** Stands in place of a form for a while: there is nothing to save, but leaving would lose what was typed all the same. */
function Aside({ form, children }: AsideProps) {
  // Called for its effect alone: `FormScreen` isn't mounted in this branch, so the form has to be
  // registered here.
  useSaveAndLeave(form);
  return <Screen>{children}</Screen>;
}
