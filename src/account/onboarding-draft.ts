import { useEffect, useRef, useState } from 'react';
import { deviceStore } from '@/data';
import type { OnboardingGoalKey, UpdateCompanyModulesRequest } from '@/domain';

export type OnboardingDraft = {
  company: { name: string; taxIdentifier: string; taxOffice: string };
  profile: { sector: string; employeeRange: string; city: string; phone: string; referral: string };
  /** In the order in which they were switched on. */
  goals: readonly OnboardingGoalKey[];
  warehouseName: string;
  /** The idempotency key under which the company went out, until its answer or a change of its data. */
  companyKey?: string;
  createdCompanyId?: string;
};

export const EMPTY_DRAFT: OnboardingDraft = {
  company: { name: '', taxIdentifier: '', taxOffice: '' },
  profile: { sector: '', employeeRange: '', city: '', phone: '', referral: '' },
  goals: [],
  warehouseName: 'Merkez Depo',
};

const storageKey = (userId: string) => `kl-onboarding-draft:${userId}`;

/** Whatever an older version of the app stored, no member is missing. */
const whole = (stored: Partial<OnboardingDraft>): OnboardingDraft => ({
  ...EMPTY_DRAFT,
  ...stored,
  company: { ...EMPTY_DRAFT.company, ...stored.company },
  profile: { ...EMPTY_DRAFT.profile, ...stored.profile },
  goals: Array.isArray(stored.goals) ? stored.goals : [],
});

export async function loadDraft(userId: string): Promise<OnboardingDraft | null> {
  try {
    const text = await deviceStore.get(storageKey(userId));
    return text === null ? null : whole(JSON.parse(text));
  } catch {
    return null;
  }
}

export function saveDraft(userId: string, draft: OnboardingDraft): void {
  deviceStore.set({ [storageKey(userId)]: JSON.stringify(draft) }).catch(() => {});
}

export function clearDraft(userId: string): void {
  deviceStore.remove([storageKey(userId)]).catch(() => {});
}

/** Changes some members, given the draft as it is by then. */
export type ChangeDraft = (change: (draft: OnboardingDraft) => Partial<OnboardingDraft>) => void;

/** What the user has typed into the wizard; every change is stored at once. */
export function useOnboardingDraft(userId: string): {
  draft: OnboardingDraft | undefined;
  change: ChangeDraft;
} {
  const latest = useRef(EMPTY_DRAFT);
  const [draft, setDraft] = useState<OnboardingDraft>();

  useEffect(() => {
    loadDraft(userId).then((stored) => {
      latest.current = stored ?? EMPTY_DRAFT;
      setDraft(latest.current);
    });
  }, [userId]);

  const change: ChangeDraft = (changed) => {
    latest.current = { ...latest.current, ...changed(latest.current) };
    setDraft(latest.current);
    saveDraft(userId, latest.current);
  };
  return { draft, change };
}

/** The module switches for what the user wants to do; none leaves all modules on. */
export function modulesForGoals(goals: readonly OnboardingGoalKey[]): UpdateCompanyModulesRequest | null {
  if (goals.length === 0) return null;
  const wants = (...keys: OnboardingGoalKey[]) => keys.some((key) => goals.includes(key));
  return {
    currentAccounts: wants('currentAccounts', 'sales', 'finance', 'reporting'),
    inventory: wants('inventory', 'vehicles'),
    vehicles: wants('vehicles'),
    sales: wants('sales'),
    finance: wants('finance'),
  };
}

export const hasWarehouse = (goals: readonly OnboardingGoalKey[]) =>
  modulesForGoals(goals)?.inventory !== false;

/** The name of the first warehouse; empty where the company does without one. */
export const firstWarehouse = ({ goals, warehouseName }: OnboardingDraft): string =>
  hasWarehouse(goals) ? warehouseName.trim() : '';
