/*
 * Asks for confirmation before an account category is deleted, and lets the user choose where its
 * accounts go. Confirming is blocked while other categories sit below it; otherwise remove moves
 * the accounts first and deletes the category afterwards.
 */
import { useState } from 'react';
import { toOptions } from '@/data';
import { ConfirmAction, Muted, offered, PickerField } from '@/ui';
import { type AccountGroupStats, accountGroups, pathOf, useGroupTree } from './account-groups-api';

type DeleteGroupSheetProps = { group: AccountGroupStats; onClose: () => void };

/** Deletes a category, once the accounts in it have another. */
export function DeleteGroupSheet({ group, onClose }: DeleteGroupSheetProps) {
  const { id, name, accountCount } = group;
  const tree = useGroupTree().data;
  // The category itself is left out, so its accounts can't be moved into the one that is about to
  // go.
  const targets = toOptions(
    tree?.filter((other) => other.id !== id),
    pathOf,
  );
  const [targetId, setTargetId] = useState<string | null>(null);
  const hasGroupsBelow = tree?.some(({ parentId }) => parentId === id);

  const remove = async () => {
    // Null stands for no category, as when nothing is picked. If the move fails, the error ends
    // remove here and the category stays.
    if (accountCount > 0) await accountGroups.moveMembers(id, offered(targetId, targets) || null);
    await accountGroups.remove(id);
  };
  return (
    <ConfirmAction
      visible
      title={`${name} silinsin mi?`}
      description={
        hasGroupsBelow ? (
          'Önce alt kategorileri taşıyın veya silin.'
        ) : accountCount > 0 ? (
          <PickerField
            label={`${accountCount} cari nereye taşınsın?`}
            placeholder="Kategorisiz bırak"
            allowClear
            options={targets}
            value={targetId}
            onChange={setTargetId}
          />
        ) : (
          <Muted>Bu kategoride cari yok.</Muted>
        )
      }
      canConfirm={!hasGroupsBelow}
      confirmLabel="Sil"
      destructive
      action={remove}
      success={`${name} silindi.`}
      fallback="Silinemedi."
      onClose={onClose}
    />
  );
}
