/*
 * Offers one quantity field for each open position and turns the filled ones into either a sale or
 * a return. Whether `sale` is given picks the mode, and with it the title, labels, messages and
 * the call that is made. The lines live in the form's state, are edited by their key and are cut
 * down to the request only in toRequest.
 */
import { bindLines, changeLine } from '@/business/lines/lines';
import { consignmentSettleSchema, type DecimalString } from '@/domain';
import { DateField, DecimalField, FormSheet, qty, Toggle, useForm, useToday } from '@/ui';
import {
  type Consignment,
  type ConsignmentPosition,
  consignments,
  type Settlement,
  WORDS,
} from './consignments-api';

/**
 * Compares as a number, not as text: '0' and '0.000' are closed, '0.5' is open.
 */
export const isOpenPosition = ({ remaining }: ConsignmentPosition) => Number(remaining) > 0;

/**
 * The empty placeholders keep each part in its place, so 'p1' with unit 'u1' gives 'p1,,u1' and
 * with variant 'u1' gives 'p1,u1,'.
 */
export const positionKey = ({ productId, productVariantId, unitId }: ConsignmentPosition) =>
  [productId, productVariantId ?? '', unitId ?? ''].join();

type PositionLine = ConsignmentPosition & { key: string; quantity: DecimalString };

type Values = { documentDate: string; lines: readonly PositionLine[] };

type PositionsSheetProps = {
  consignment: Consignment;
  onClose: () => void;
  /** Whether the invoice of a sale is posted at once; goods that come back need no invoice. */
  sale?: {
    /**
     * The caller owns this choice. It is no form value, so toRequest reads it from the props.
     */
    posts: boolean;
    onChangePosts: (posts: boolean) => void;
    onSettled: (settlement: Settlement) => void;
  };
};

/** Says how much of each product was sold, or comes back. */
export function PositionsSheet({ consignment, sale, onClose }: PositionsSheetProps) {
  const { id, direction, positions } = consignment;
  const initialValues: Values = {
    documentDate: useToday('turkey'),
    lines: positions
      .filter(isOpenPosition)
      .map((position) => ({ ...position, key: positionKey(position), quantity: '' })),
  };
  const form = useForm({
    initialValues,
    schema: consignmentSettleSchema,
    // Untouched and zero lines are left out: of '', '0' and '2.5' only the last is sent. The key
    // stays on the line, the same one by which errorOf finds a field's error.
    toRequest: ({ documentDate, lines }) => ({
      documentDate,
      post: sale?.posts,
      lines: lines
        .filter(({ quantity }) => quantity !== '' && Number(quantity) !== 0)
        .map(({ key, productId, productVariantId, unitId, quantity }) => ({
          key,
          productId,
          productVariantId,
          unitId,
          quantity,
        })),
    }),
    // Takes `post` out first, so that a return is sent without it. onSettled runs only after
    // settle has resolved; a failed call therefore reports no settlement to the caller.
    async submit({ post, ...request }) {
      if (sale) sale.onSettled(await consignments.settle(id, { ...request, post }));
      else await consignments.takeBack(id, request);
    },
    success: sale ? undefined : 'İade irsaliyesi kesildi.',
    fallback: sale ? 'Fatura oluşturulamadı.' : 'İade irsaliyesi kesilemedi.',
  });
  const { lines, updateLines } = bindLines(form, 'lines');
  return (
    <FormSheet
      title={sale ? WORDS[direction].settle : WORDS[direction].takeBack}
      form={form}
      onClose={onClose}
      saveLabel={sale ? 'Faturayı oluştur' : 'İade irsaliyesini kes'}
      saveTestID="kn-submit"
      canSave={lines.some(({ quantity }) => Number(quantity) > 0)}
    >
      <DateField label="Tarih" required {...form.field('documentDate')} />
      {lines.map(({ key, productCode, productName, remaining, unitCode, quantity }) => (
        <DecimalField
          key={key}
          label={`${productCode} · ${productName} (kalan ${qty(remaining, unitCode)})`}
          placeholder={sale ? 'Satılan miktar' : 'İade miktarı'}
          value={quantity}
          onChange={(typed) => updateLines(changeLine<PositionLine>(key, () => ({ quantity: typed })))}
          error={form.errorOf(key, 'quantity')}
          testID={`kn-qty-${productCode}`}
        />
      ))}
      {sale && <Toggle label="Faturayı hemen kesinleştir" value={sale.posts} onChange={sale.onChangePosts} />}
    </FormSheet>
  );
}
