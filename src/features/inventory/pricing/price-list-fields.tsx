/*
 * Gives a price-list form its starting values, its check for missing entries and its fields, which
 * fit together through `PriceListValues`. `isActive` is part of the values but has no field here.
 */
import type { PriceListType } from '@/domain';
import { ChoiceField, CodeField, type Form, TextField, Toggle } from '@/ui';
import { PRICE_LIST_TYPE_LABELS } from './price-list-texts';

type PriceListValues = {
  name: string;
  type: PriceListType;
  currency: string;
  isTaxInclusive: boolean;
  isActive: boolean;
};

export const newPriceList: PriceListValues = {
  name: '',
  type: 'SALES',
  currency: 'TRY',
  isTaxInclusive: false,
  isActive: true,
};

const INCOMPLETE = 'Ad ve 3 harfli para birimi zorunlu.';

/**
 * `false` stands for no error. Spaces at the ends don't count: "us" is refused, and so is "us "
 * with its three characters, while "USD" passes.
 */
export const refuseIncomplete = ({ name, currency }: PriceListValues) => ({
  name: !name.trim() && INCOMPLETE,
  currency: currency.trim().length !== 3 && INCOMPLETE,
});

export const PriceListFields = ({ form }: { form: Form<PriceListValues> }) => (
  <>
    <TextField label="Ad" required maxLength={150} {...form.field('name')} />
    <ChoiceField label="Tür" labels={PRICE_LIST_TYPE_LABELS} {...form.field('type')} />
    <CodeField
      label="Para birimi"
      maxLength={3}
      {...form.field('currency')}
      onChange={(typed) => form.setValues({ currency: typed.toUpperCase() })}
    />
    <Toggle label="Vergi dahil" {...form.field('isTaxInclusive')} />
  </>
);
