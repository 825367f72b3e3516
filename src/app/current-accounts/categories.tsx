/*
 * Shows the account groups as cards indented by their depth in the tree; pressing one opens the
 * account list with that group's id as a route param. A single permission governs adding, editing
 * and deleting, while the cards and their links stay available without it. The render function
 * receives the row actions from the surrounding screen and passes them on to the card.
 */
import { useRouter } from 'expo-router';
import { Permission, usePermissions } from '@/data';
import { useGroupTree } from '@/features/current-accounts/account-groups-api';
import { DeleteGroupSheet } from '@/features/current-accounts/delete-group-sheet';
import { GroupSheet } from '@/features/current-accounts/group-sheet';
import { CrudScreen, Explanation, joinTexts, money, RecordCard } from '@/ui';

export default function CategoriesScreen() {
  const router = useRouter();
  const mayChange = usePermissions().can(Permission.CURRENT_ACCOUNT_MANAGE_GROUPS);
  return (
    <CrudScreen
      query={useGroupTree()}
      header={
        <Explanation>
          Bayi, perakende, kurumsal, bölge gibi kategoriler; fiyat listeleri ve kampanyalar bu kategorilere
          göre çalışır.
        </Explanation>
      }
      empty={{ title: 'Kategori yok' }}
      addLabel={mayChange && 'Yeni kategori'}
      canEdit={mayChange}
      deletionSheet={
        mayChange ? (group, onClose) => <DeleteGroupSheet group={group} onClose={onClose} /> : undefined
      }
      sheet={(group, onClose) => <GroupSheet group={group} onClose={onClose} />}
      testID="account-categories"
    >
      {(group, actions) => {
        const { id, name, code, depth, accountCount, totalAccountCount, receivable, payable } = group;
        // The bracketed total appears only when it differs from the group's own count: 3 own and 8
        // in total read "3 cari (8 alt dahil)", while 3 and 3 read "3 cari".
        const below = totalAccountCount === accountCount ? '' : ` (${totalAccountCount} alt dahil)`;
        return (
          <RecordCard
            title={name}
            lines={[
              joinTexts(code, `${accountCount} cari${below}`),
              receivable && joinTexts(`Alacak ${money(receivable)}`, `borç ${money(payable)}`),
            ]}
            indent={depth}
            onPress={() => router.push({ pathname: '/current-accounts', params: { groupId: id } })}
            actions={actions}
          />
        );
      }}
    </CrudScreen>
  );
}
