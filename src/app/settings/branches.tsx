/*
 * Shows the branches as cards and opens a sheet to add or edit one. A single query supplies the
 * rows; the toggle narrows them on the device before CrudScreen draws them. The permissions decide
 * separately whether adding, editing and deleting are offered, and the headquarters is kept out of
 * deletion whatever the user may do.
 */
import { useState } from 'react';
import { type BranchCard, cards, Permission, usePermissions, useQuery } from '@/data';
import { BranchSheet } from '@/features/settings/branch-sheet';
import { CrudScreen, joinTexts, RecordCard, StatusBadge, Toggle } from '@/ui';

export default function BranchesScreen() {
  const { can } = usePermissions();
  const [showInactive, setShowInactive] = useState(false);
  const branches = useQuery(cards.branches.list());
  // Filtering here leaves the query itself unchanged when the toggle moves. While no data has
  // arrived the result stays undefined, so it is not mistaken for an empty list.
  const shown = branches.data?.filter(({ isActive }) => isActive || showInactive);

  return (
    <CrudScreen
      query={{ ...branches, data: shown }}
      header={<Toggle label="Pasif şubeleri de göster" value={showInactive} onChange={setShowInactive} />}
      empty={{ title: 'Şube yok' }}
      addLabel={can(Permission.BRANCH_CREATE) && 'Yeni şube'}
      canEdit={can(Permission.BRANCH_UPDATE)}
      deletion={({ id, name, isHeadquarters }) =>
        can(Permission.BRANCH_DELETE) &&
        !isHeadquarters && {
          title: 'Şube silinsin mi?',
          description: `${name} silinecek. Depo veya cari bağlıysa silinmez; pasife alın.`,
          // Reached only by a user with BRANCH_DELETE and for a branch other than the
          // headquarters; in other cases the callback yields false instead of these texts.
          action: () => cards.branches.remove(id),
          success: `${name} silindi.`,
          fallback: 'Şube silinemedi.',
        }
      }
      sheet={(branch, onClose) => <BranchSheet branch={branch} onClose={onClose} />}
      testID="branches"
    >
      {(branch, actions) => {
        const { code, name, city, district, phone, managerName, isActive } = branch;
        // Empty parts go before the join, so a city without a district gives "Konya" and not
        // "Konya / ".
        const place = [city, district].filter(Boolean).join(' / ');
        return (
          <RecordCard
            title={`${code} · ${name}`}
            name={name}
            badge={<BranchBadge branch={branch} />}
            lines={[
              joinTexts(place, phone, managerName) || '—',
              `${branch.warehouseCount} depo · ${branch.currentAccountCount} cari · ${branch.fixedAssetCount} demirbaş`,
            ]}
            dimmed={!isActive}
            actions={actions}
          />
        );
      }}
    </CrudScreen>
  );
}

/**
 * The two badges are independent: an inactive headquarters carries both, an active ordinary branch
 * neither.
 */
function BranchBadge({ branch: { isHeadquarters, isActive } }: { branch: BranchCard }) {
  return (
    <>
      {isHeadquarters && <StatusBadge label="Merkez" tone="info" />}
      {!isActive && <StatusBadge label="Pasif" tone="neutral" />}
    </>
  );
}
