import { brand, manufacturer } from 'expo-device';
import { useEffect, useSyncExternalStore } from 'react';
import { apiClient, deviceStore, useTenant } from '@/data';
import { loadStoredTenant, type TenantContext } from '@/data/session/tenant-selection';
import {
  CAMERA_DEVICE_ID,
  detectScannerBrand,
  EMPTY_SCANNER_SETTINGS,
  resolveScannerDevice,
  type ScannerDevice,
  type ScannerSettings,
  sanitizeScannerSettings,
} from '@/domain';
import { createEmitter, createMutex, isRecord } from '@/lib';

export type ScannerStoreState = ScannerSettings & {
  companyId: string | null;
  /** When the company's profiles last changed. */
  updatedAt: string | null;
  /** What this phone uses: a profile, the camera, or with null whatever suits it. */
  selectedId: string | null;
  loaded: boolean;
  syncError: string | null;
};

/** The company's list as the service holds it, with whatever other versions of the app have put there. */
type StoredSettings = { devices: { id: string }[]; defaultDeviceId?: string | null };

const freshMs = 60_000;
const emptyState: ScannerStoreState = {
  ...EMPTY_SCANNER_SETTINGS,
  companyId: null,
  selectedId: null,
  loaded: false,
  syncError: null,
};

const changed = createEmitter();
const inTurn = createMutex();
let state = emptyState;
let answeredAt = 0;
let pending: { companyId: string; load: Promise<void> } | undefined;

function update(changes: Partial<ScannerStoreState>) {
  state = { ...state, ...changes };
  changed.emit();
}

const copyKey = (companyId: string) => `olmarone.scanner.v2:${companyId}`;

async function keepCopy(): Promise<void> {
  const { companyId, devices, defaultDeviceId, updatedAt, selectedId } = state;
  if (!companyId) return;
  const copy = { settings: { devices, defaultDeviceId }, updatedAt, selectedId };
  await deviceStore.set({ [copyKey(companyId)]: JSON.stringify(copy) }).catch(() => {});
}

async function readCopy(companyId: string): Promise<Partial<ScannerStoreState>> {
  try {
    const copy: unknown = JSON.parse((await deviceStore.get(copyKey(companyId))) ?? '');
    if (!isRecord(copy)) return {};
    return {
      ...sanitizeScannerSettings(copy.settings),
      updatedAt: textOrNull(copy.updatedAt),
      selectedId: textOrNull(copy.selectedId),
      loaded: true,
    };
  } catch {
    return {};
  }
}

const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null);

function takeAnswer(answer: unknown) {
  answeredAt = Date.now();
  const updatedAt = isRecord(answer) ? textOrNull(answer.updatedAt) : null;
  update({ ...sanitizeScannerSettings(answer), updatedAt, loaded: true, syncError: null });
  keepCopy();
}

async function load(tenant: TenantContext, companyId: string): Promise<void> {
  if (state.companyId !== companyId) {
    answeredAt = 0;
    state = { ...emptyState, companyId };
    const copy = await readCopy(companyId);
    if (state.companyId === companyId) update(copy);
  }
  const answeredBefore = answeredAt;
  // A save that was answered meanwhile knows better.
  const isOutdated = () => state.companyId !== companyId || answeredAt !== answeredBefore;
  try {
    const answer = await apiClient.get('scanner-devices', { tenant, fresh: true });
    if (!isOutdated()) takeAnswer(answer);
  } catch {
    if (isOutdated()) return;
    update({
      loaded: true,
      syncError: 'Sunucuya ulaşılamadı; son kaydedilen tanımlar kullanılıyor.',
    });
  }
}

/** Brings the profiles of the selected company up to date, at most once a minute unless forced. */
export async function loadScannerDevices(force = false): Promise<void> {
  const tenant = await loadStoredTenant();
  const { companyId } = tenant;
  if (!companyId) return;
  if (pending?.companyId === companyId) return pending.load;
  const isFresh = state.companyId === companyId && !state.syncError && Date.now() - answeredAt < freshMs;
  if (isFresh && !force) return;

  const started = { companyId, load: load(tenant, companyId) };
  pending = started;
  await started.load;
  if (pending === started) pending = undefined;
}

/**
 * Changes the company's list as it now stands on the service. This phone may know an older one, or
 * leave out what it doesn't understand, and the service replaces its list by the one that it gets.
 */
const changeSettings = (change: (stored: StoredSettings) => StoredSettings) =>
  inTurn(async () => {
    const tenant = await loadStoredTenant();
    // Nothing is stored before the first profile.
    const stored = await apiClient.get<Partial<StoredSettings> | null>('scanner-devices', {
      tenant,
      fresh: true,
    });
    const { devices, defaultDeviceId = null } = change({ devices: [], ...stored });
    const answer = await apiClient.put('scanner-devices', { devices, defaultDeviceId }, { tenant });
    if (state.companyId !== tenant.companyId) return;
    takeAnswer(answer);
    const { selectedId } = state;
    if (selectedId !== CAMERA_DEVICE_ID && !isListed(selectedId)) await setActiveScanner(null);
  });

const isListed = (deviceId: string | null) => state.devices.some(({ id }) => id === deviceId);

/** Adds the profile to the company's, or replaces the one of its id. */
export async function saveScannerDevice(device: ScannerDevice, useHere = false): Promise<void> {
  await changeSettings(({ devices, ...rest }) => ({
    ...rest,
    devices: devices.some(({ id }) => id === device.id)
      ? devices.map((stored) => (stored.id === device.id ? { ...stored, ...device } : stored))
      : [...devices, device],
  }));
  if (useHere && isListed(device.id)) await setActiveScanner(device.id);
}

export const removeScannerDevice = (id: string): Promise<void> =>
  changeSettings(({ devices, defaultDeviceId }) => ({
    devices: devices.filter((stored) => stored.id !== id),
    defaultDeviceId: defaultDeviceId === id ? null : defaultDeviceId,
  }));

export const setDefaultScanner = (defaultDeviceId: string | null): Promise<void> =>
  changeSettings(({ devices }) => ({ devices, defaultDeviceId }));

/** Chooses what this phone uses; the company's other phones keep their own choice. */
export async function setActiveScanner(selectedId: string | null): Promise<void> {
  update({ selectedId });
  await keepCopy();
}

/** The make of this terminal, when it is one that has a scanner built in. */
export const detectedBrand = () => detectScannerBrand(manufacturer, brand);

/** The company's scanner profiles and the one that this phone uses, kept up to date. */
export function useScannerDevices() {
  const held = useSyncExternalStore(changed.subscribe, () => state);
  const { companyId = null } = useTenant().selection;
  const current = companyId === held.companyId ? held : emptyState;
  useEffect(() => {
    if (companyId) loadScannerDevices();
  }, [companyId]);

  const { device: active, source } = resolveScannerDevice(current, current.selectedId, detectedBrand());
  return { ...current, active, activeId: active.id, source, refresh: () => loadScannerDevices(true) };
}
