import { useState } from 'react';
import { Permission, usePermissions } from '@/data';
import { ChoiceChips } from '@/ui';

type TeamScope = 'all' | 'mine';

/** Whose tasks a screen shows: everybody's or the user's own, with the chips for those who have the choice. */
export function useTeamScope(labels: Record<TeamScope, string>) {
  const maySeeAll = usePermissions().can(Permission.TASK_VIEW_ALL);
  const [chosen, setChosen] = useState<TeamScope>('all');
  const chips = maySeeAll && (
    <ChoiceChips label="Görevler" labels={labels} value={chosen} onChange={setChosen} />
  );
  return { scope: maySeeAll ? chosen : 'mine', chips } as const;
}
