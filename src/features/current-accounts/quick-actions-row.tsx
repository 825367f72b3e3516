/*
 * A row of chips for what is done most with an account: marking it as a favourite, calling,
 * writing, collecting money and sending a statement. Which chips appear depends on the phone
 * number, the user's permissions and the account's type.
 */
import { useRouter } from 'expo-router';
import { callPhone, writeWhatsapp } from '@/business/contact';
import { normalizeTrPhone } from '@/business/whatsapp';
import { Permission, usePermissions, useWorkPrefs } from '@/data';
import { View } from '@/design-system';
import { Chip, kit } from '@/ui';
import type { CurrentAccount } from './accounts-api';

type QuickActionsRowProps = {
  account: Pick<CurrentAccount, 'id' | 'name' | 'type' | 'phone'>;
  onStatement: () => void;
};

/** What is done most with an account. */
export function QuickActionsRow({ account, onStatement }: QuickActionsRowProps) {
  const { id, name, type, phone } = account;
  const router = useRouter();
  const { can } = usePermissions();
  const { isFavorite, toggleFavorite } = useWorkPrefs();

  // Opens the form for a new cash transaction with the type and the account handed over as route
  // parameters; nothing is booked here.
  const collect = () =>
    router.push({
      pathname: '/finance/cash/new',
      params: { type: 'COLLECTION', currentAccountId: id, currentAccountName: name },
    });
  // Any phone number gets the call chip, but WhatsApp needs one that normalizeTrPhone accepts.
  // Collecting is left out for an account that is only a supplier.
  return (
    <View style={kit.wrapRow}>
      <Chip
        label={isFavorite(id) ? '★ Favori' : '☆ Favorilere ekle'}
        selected={isFavorite(id)}
        onPress={() => toggleFavorite(id).catch(() => {})}
        testID="cari-favorite"
      />
      {phone && <Action label="Ara" onPress={() => callPhone(phone)} />}
      {normalizeTrPhone(phone) && <Action label="WhatsApp" onPress={() => writeWhatsapp(phone)} />}
      {can(Permission.CASH_TRANSACT) && type !== 'SUPPLIER' && (
        <Action label="Tahsilat al" onPress={collect} />
      )}
      {can(Permission.CURRENT_ACCOUNT_VIEW_STATEMENT) && (
        <Action label="Ekstre / mutabakat gönder" onPress={onStatement} testID="cari-send-statement" />
      )}
    </View>
  );
}

type ActionProps = { label: string; onPress: () => void; testID?: string };

/**
 * A chip that acts and holds no state, hence never selected: ActionProps has no such prop to
 * override it.
 */
const Action = (props: ActionProps) => <Chip selected={false} {...props} />;
