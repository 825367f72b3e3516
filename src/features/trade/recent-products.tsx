import { useQuery } from '@/data';
import { View } from '@/design-system';
import type { TradeSide } from '@/domain';
import { Chip, joinTexts, kit, money, SectionTitle } from '@/ui';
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
  const { data = [] } = useQuery(recentProducts(accountId, side));
  if (data.length === 0) return null;
  return (
    <>
      <SectionTitle>
        {side === 'SALES' ? 'Bu cariye son satılanlar' : 'Bu tedarikçiden son alınanlar'}
      </SectionTitle>
      <View style={kit.wrapRow}>
        {data.slice(0, MOST).map((product) => (
          <Chip
            key={`${product.productId} ${product.productVariantId}`}
            label={joinTexts(
              product.name,
              money(product.lastPrice, product.currency),
              product.times > 1 && `${product.times}×`,
            )}
            selected={false}
            onPress={() => onAdd(lineFromRecent(product))}
          />
        ))}
      </View>
    </>
  );
}
