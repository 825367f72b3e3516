import { useQuery } from '@/data';
import { View } from '@/design-system';
import type { TradeSide } from '@/domain';
import { Chip, ChipRow, joinTexts, MIN_TOUCH, money, SectionTitle } from '@/ui';
import { lineFromRecent, recentProducts } from './line-sources';
import type { TradeLineDraft } from './trade-lines';

type RecentProductsProps = {
  accountId: string;
  side: TradeSide;
  onAdd: (line: TradeLineDraft) => void;
};

const MOST = 10;

/** What the account has bought or sold last, each a tap away from the document. */
export function RecentProducts({ accountId, side, onAdd }: RecentProductsProps) {
  const { data = [], loading } = useQuery(recentProducts(accountId, side));
  if (data.length === 0 && !loading) return null;
  const title = side === 'SALES' ? 'Bu cariye son satılanlar' : 'Bu tedarikçiden son alınanlar';
  return (
    <>
      <SectionTitle>{title}</SectionTitle>
      {/* Chips that arrive must not push a button away from under the finger, and add a line instead. */}
      <View style={{ minHeight: MIN_TOUCH }}>
        <ChipRow role="group" label={title}>
          {data.slice(0, MOST).map((product) => (
            <Chip
              key={`${product.productId} ${product.productVariantId}`}
              label={joinTexts(
                product.name,
                money(product.lastPrice, product.currency),
                product.times > 1 && `${product.times}×`,
              )}
              selected={false}
              onPress={() => onAdd(lineFromRecent(product, accountId))}
            />
          ))}
        </ChipRow>
      </View>
    </>
  );
}
