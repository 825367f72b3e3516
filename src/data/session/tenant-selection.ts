import { deviceStore } from '../offline/device-store';

/** The chosen organization and company, which the service reads from headers. */
export type TenantContext = {
  organizationId?: string;
  companyId?: string;
  branchId?: string;
  fiscalPeriodId?: string;
};

const storageKey = 'kl-tenant-context';

// The selection that counts once one was read or made: a choice that the device failed to
// store must still reach the headers, or they would name another company than the screens.
let selection: TenantContext | undefined;

function parseSelection(text: string | null): TenantContext {
  try {
    const value: unknown = JSON.parse(text ?? '{}');
    return typeof value === 'object' && value !== null ? value : {};
  } catch {
    return {};
  }
}

export async function loadStoredTenant(): Promise<TenantContext> {
  if (selection) return selection;
  const stored = await deviceStore.get(storageKey).then(parseSelection, () => ({}));
  selection ??= stored;
  return selection;
}

export async function saveStoredTenant(tenant: TenantContext): Promise<void> {
  selection = tenant;
  await deviceStore.set({ [storageKey]: JSON.stringify(tenant) }).catch(() => {});
}
