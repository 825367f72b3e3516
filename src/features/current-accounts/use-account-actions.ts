/*
 * Builds the actions offered for an account, leaving out those that the user's permissions or the
 * account's type rule out. Collecting a payment is returned apart from the rest, so that the
 * caller can place it by itself. Most actions only navigate; sending a statement is left to the
 * caller's callback.
 */
import { useRouter } from 'expo-router';
import FileText from 'lucide-react-native/icons/file-text';
import Link from 'lucide-react-native/icons/link';
import Pencil from 'lucide-react-native/icons/pencil';
import { contactActions } from '@/business/contact';
import { Permission, usePermissions, useWorkPrefs } from '@/data';
import { useCanOpen } from '@/shell/screens/can-open';
import { type Actions, useAction } from '@/ui';
import type { CurrentAccount } from './accounts-api';

/** What can be done with an account, the usual first. */
export function useAccountActions(account: CurrentAccount, sendStatement: () => void) {
  // `name` goes along to the payment form, and `phone` decides nothing here but is handed to
  // `contactActions`.
  const { id, name, type, phone } = account;
  const router = useRouter();
  const canOpen = useCanOpen();
  const { can } = usePermissions();
  const { isFavorite, toggleFavorite } = useWorkPrefs();
  const { run } = useAction();

  // False without the permission or for a pure supplier, so the caller must check it before use.
  const collect = can(Permission.CASH_TRANSACT) &&
    type !== 'SUPPLIER' && {
      label: 'Tahsilat al',
      onPress: () =>
        router.push({
          pathname: '/finance/cash/new',
          params: { type: 'COLLECTION', currentAccountId: id, currentAccountName: name },
        }),
    };
  // The order here is the order of display. Conditions leave `false` in the list instead of
  // shortening it, so code that reads it has to skip such entries.
  const actions: Actions = [
    ...contactActions({ phone }),
    canOpen(`/current-accounts/${id}/edit`) && {
      label: 'Düzenle',
      icon: Pencil,
      onPress: () => router.push(`/current-accounts/${id}/edit`),
    },
    can(Permission.CURRENT_ACCOUNT_VIEW_STATEMENT) && {
      label: 'Ekstre / mutabakat gönder',
      icon: FileText,
      onPress: sendStatement,
      testID: 'cari-send-statement',
    },
    {
      label: 'Müşteri portalı bağlantısı',
      icon: Link,
      onPress: () => router.push(`/current-accounts/${id}/portal`),
    },
    { label: 'Sadakat puanı', onPress: () => router.push(`/current-accounts/${id}/loyalty`) },
    {
      label: isFavorite(id) ? '★ Favori' : '☆ Favorilere ekle',
      // Run through `useAction`, as this one changes data rather than opening a screen. Label and
      // effect both follow the stored state, so the same button adds and removes.
      onPress: () => run('favorite', () => toggleFavorite(id)),
      testID: 'cari-favorite',
    },
  ];
  return { collect, actions };
}
