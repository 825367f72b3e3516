import { useState } from 'react';
import { usePermissions } from '@/data';
import { Chip, ChipRow, type Labels } from '@/ui';

type SideChoice<Kind extends string> = {
  /** Names the choice for accessibility. */
  label: string;
  kinds: readonly [Kind, ...Kind[]];
  labels: Labels<Kind>;
  permissions: Readonly<Record<Kind, { view: string }>>;
  /** Begins the identifiers of the chips, which end with the kind. */
  testID?: string;
};

/** For records of which some belong to sales and some to purchases: the kind that a list shows, and the chips that choose it. */
export function useSideChoice<Kind extends string>({
  label,
  kinds,
  labels,
  permissions,
  testID,
}: SideChoice<Kind>) {
  const { can } = usePermissions();
  const [chosen, choose] = useState<Kind>();
  const offered = kinds.filter((kind) => can(permissions[kind].view));
  const shown = chosen ?? offered[0] ?? kinds[0];
  const chips = (
    <ChipRow label={label} role="radiogroup">
      {offered.map((kind) => (
        <Chip
          key={kind}
          label={labels[kind]}
          selected={kind === shown}
          onPress={() => choose(kind)}
          testID={testID && `${testID}-${kind}`}
        />
      ))}
    </ChipRow>
  );
  return [shown, chips] as const;
}
