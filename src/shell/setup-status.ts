import {
  createQueries,
  createWrites,
  invalidateQueries,
  Permission,
  queryFor,
  refreshCompanyAppearance,
  usePermissions,
  useQuery,
  useTenant,
} from '@/data';
import type { SetupGroup, SetupStepKey, UpdateSetupRequest } from '@/domain';

/** How far the selected company's first set-up is. The counts mean the required steps. */
export type SetupStatus = {
  completed: number;
  total: number;
  /** The user wants the button small. */
  dismissed: boolean;
  steps: {
    key: SetupStepKey;
    label: string;
    description: string;
    group: SetupGroup;
    done: boolean;
    optional: boolean;
  }[];
};

export type SetupStep = SetupStatus['steps'][number];

/** What each area's part in the set-up gets. `onDone` tells that it has just been finished. */
export type SetupStepProps = { onDone: () => void };

const path = 'customization/setup';

const status = createQueries('setup:status:').get<SetupStatus>(path, { staleMs: 60_000 });

export function useSetupStatus() {
  const allowed = usePermissions().can(Permission.SETTINGS_UPDATE);
  const { companyId } = useTenant().selection;
  const query = allowed ? queryFor(companyId, status) : null;
  return { ...useQuery(query, { refetchUnfocused: true }), allowed };
}

/** Has everybody who shows the progress or the company's look read it again. */
export function refreshSetup(): void {
  invalidateQueries('setup:status:');
  refreshCompanyAppearance();
}

async function change(request: UpdateSetupRequest): Promise<void> {
  await createWrites('setup:status:', 'settings:appearance:').put(path, request);
}

/** Counts a step as done that needs no data. */
export const acknowledgeSetupStep = (acknowledge: SetupStepKey) => change({ acknowledge });

export const setSetupDismissed = (dismissed: boolean) => change({ dismissed });
