/*
 * A form for entering an online order by hand. The screen loads the channels and passes on the
 * active ones; the form holds the order's fields and its product lines, which are edited through
 * LineList and bindLines. Amounts are typed as text and turned into numbers only for the totals
 * shown. On saving, blank lines are dropped, and the user is taken to the order that was created.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine, bindLines, newLineKey } from '@/business/lines/lines';
import { toOptions, useQuery } from '@/data';
import { createEcommerceOrderRequestSchema, roundMoney } from '@/domain';
import { type EcommerceChannel, ecommerceApi } from '@/features/ecommerce/ecommerce-api';
import { sum } from '@/lib';
import {
  AmountField,
  Button,
  DateField,
  DecimalField,
  FieldRow,
  FormScreen,
  joinTexts,
  KeyValue,
  Muted,
  money,
  Notice,
  Panel,
  PickerField,
  QueryScreen,
  qty,
  SectionTitle,
  TextField,
  useForm,
  useToday,
} from '@/ui';

/**
 * Quantity and price are texts, because they hold what is being typed, including an empty field.
 * The key only identifies the line within the form.
 */
type OrderLine = { key: string; sku: string; description: string; quantity: string; unitPriceGross: string };

/**
 * The template for each line. Its fixed key serves the first line alone; the add button spreads
 * this object and then sets a new key, so that keys stay distinct.
 */
const emptyLine: OrderLine = { key: 'first', sku: '', description: '', quantity: '1', unitPriceGross: '' };
/**
 * One array shared by each opening of the form, hence readonly.
 */
const firstLines: readonly OrderLine[] = [emptyLine];

/** A new line has its quantity from the beginning. */
const isBlank = ({ sku, description, unitPriceGross }: OrderLine) =>
  `${sku}${description}${unitPriceGross}`.trim() === '';

/**
 * Quantity '2' and price '12.50' give 25. An empty price counts as 0, and a text that is no number
 * makes the product NaN, which `|| 0` turns into 0. Each line is rounded before the total is
 * summed, so the total agrees with the amounts shown on the lines.
 */
const amountOf = ({ quantity, unitPriceGross }: OrderLine) =>
  roundMoney(Number(quantity) * Number(unitPriceGross) || 0);

export default function NewEcommerceOrderScreen() {
  return (
    <QueryScreen query={useQuery(ecommerceApi.channels())} ownScreen={false}>
      {(channels) => <OrderForm channels={channels.filter(({ isActive }) => isActive)} />}
    </QueryScreen>
  );
}

/** An order that came by itself, such as by telephone or from a channel without a file. */
function OrderForm({ channels }: { channels: readonly EcommerceChannel[] }) {
  // The first active channel is chosen in advance. With no channel the id is '', a notice asks the
  // user to add one, and canSave keeps the form from being saved.
  const form = useForm({
    initialValues: {
      channelId: channels[0]?.id ?? '',
      externalOrderNo: '',
      orderDate: useToday(),
      customerName: '',
      customerPhone: '',
      shippingAddress: '',
      lines: firstLines,
    },
    choices: { channelId: toOptions(channels, ({ name }) => name) },
    schema: createEcommerceOrderRequestSchema,
    // Lines that hold nothing but a quantity are left out. A line that is filled in but has no
    // price is kept and sent with '0': SKU "A1" with an empty price goes out as a free item.
    toRequest: ({ lines, ...order }) => ({
      ...order,
      lines: lines
        .filter((line) => !isBlank(line))
        .map((line) => ({ ...line, unitPriceGross: line.unitPriceGross || '0' })),
    }),
    submit: ecommerceApi.createOrder,
    fallback: 'Sipariş kaydedilemedi.',
  });
  // Ties the `lines` value of the form to LineList; the add button changes the same value through
  // updateLines.
  const lines = bindLines(form, 'lines');
  const { externalOrderNo, customerName, customerPhone, shippingAddress } = form.values;
  // The texts that take effort to type again. Together with the lines they decide whether leaving
  // the form would lose something.
  const texts = [externalOrderNo, customerName, customerPhone, shippingAddress];
  // A channel, a day or a quantity alone is soon chosen again.
  const isWorthKeeping = texts.some((text) => text.trim()) || !form.values.lines.every(isBlank);
  // Blank lines can stay in this sum although they aren't sent, because without a price they add
  // 0.
  const total = money(sum(form.values.lines.map(amountOf)));

  // `dirty` is narrowed here before it reaches FormScreen. Raising the quantity of the first line
  // from 1 to 3 changes the form, but isBlank ignores the quantity, so the form still counts as
  // unchanged. One letter in the customer's name is enough to make it dirty.
  return (
    <FormScreen
      form={{ ...form, dirty: form.dirty && isWorthKeeping }}
      saveLabel="Siparişi kaydet"
      canSave={channels.length > 0}
      redirectTo={({ id }) => `/ecommerce/${id}`}
      testID="ecommerce-order-form"
    >
      {channels.length === 0 && (
        <Notice tone="warning">Önce Satış Kanalları ekranından bir kanal ekleyin.</Notice>
      )}
      <PickerField label="Kanal" required {...form.choice('channelId')} />
      <FieldRow>
        <TextField label="Sipariş no" required maxLength={80} {...form.field('externalOrderNo')} />
        <DateField label="Sipariş tarihi" required {...form.field('orderDate')} />
      </FieldRow>
      <TextField label="Müşteri" required maxLength={200} {...form.field('customerName')} />
      <TextField label="Telefon" keyboardType="phone-pad" maxLength={32} {...form.field('customerPhone')} />
      <TextField label="Teslimat adresi" multiline maxLength={1000} {...form.field('shippingAddress')} />

      <SectionTitle>Ürünler</SectionTitle>
      <LineList
        {...lines}
        minLines={1}
        isBlank={isBlank}
        summary={(line, position) => ({
          title: `${position}. ${line.description || 'Ürün'}`,
          detail: joinTexts(line.sku, `${qty(line.quantity)} × ${money(line.unitPriceGross || 0)}`),
          value: money(amountOf(line)),
        })}
        heading={(_, position) => `${position}. ürün`}
      >
        {(_, { field }) => (
          <>
            <TextField label="SKU / barkod" autoCapitalize="none" maxLength={80} {...field('sku')} />
            <TextField label="Ürün" maxLength={300} {...field('description')} />
            <FieldRow>
              <DecimalField label="Adet" {...field('quantity')} />
              <AmountField label="Birim fiyat (KDV dahil)" {...field('unitPriceGross')} />
            </FieldRow>
          </>
        )}
      </LineList>
      <Button
        label="Satır ekle"
        variant="secondary"
        onPress={() => lines.updateLines(addLine({ ...emptyLine, key: newLineKey() }))}
      />
      <Panel>
        <KeyValue sum label="Toplam (KDV dahil)" value={total} emphasize />
      </Panel>
      <Muted>SKU ürün koduna veya barkoda eşlenirse stoktan düşer.</Muted>
    </FormScreen>
  );
}
