import { ApiRequestError, apiClient } from '@/data';
import { type CreateCompanyRequest, type CreateWarehouseRequest, DEFAULT_COMPANY_MODULES } from '@/domain';
import { firstWarehouse, modulesForGoals, type OnboardingDraft } from './onboarding-draft';

// These requests name their company themselves: the selected one is another, in which the user may still work.

export async function createCompany(
  organizationId: string,
  { name, taxIdentifier, taxOffice }: OnboardingDraft['company'],
  idempotencyKey: string,
): Promise<string> {
  const request: CreateCompanyRequest = {
    name: name.trim(),
    taxIdentifier: taxIdentifier.trim() || undefined,
    taxOffice: taxOffice.trim() || undefined,
  };
  const { id } = await apiClient.post<{ id: string }>('companies', request, {
    tenant: { organizationId },
    headers: { 'Idempotency-Key': idempotencyKey },
  });
  return id;
}

/** Switches the new company's modules and gives it its first warehouse. Done again, it changes nothing. */
export async function prepareCompany(
  tenant: { organizationId: string; companyId: string },
  draft: OnboardingDraft,
): Promise<void> {
  // An attempt before this one may have switched some off.
  const allModules = draft.createdCompanyId ? DEFAULT_COMPANY_MODULES : null;
  const modules = modulesForGoals(draft.goals) ?? allModules;
  if (modules) await apiClient.put('customization/modules', modules, { tenant });

  const name = firstWarehouse(draft);
  if (!name) return;
  const request: CreateWarehouseRequest = { code: 'MERKEZ', name, isMain: true, warehouseType: 'MAIN' };
  try {
    await apiClient.post('warehouses', request, { tenant });
  } catch (failure) {
    const exists = failure instanceof ApiRequestError && failure.statusCode === 409;
    if (!exists) throw failure;
  }
}
