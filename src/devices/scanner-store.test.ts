/*
 * Runs the scanner store against a test service, to see that the company's shared list and this
 * phone's own choice survive failures, lost connections and late answers. Each test first puts a
 * list on the service behind the store's back, then renders the hook inside the real providers and
 * acts through the store's functions. Results are read from the hook, from the service, or from
 * the number of GET requests made.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { createElement, type ReactNode } from 'react';
import { AuthProvider, apiClient, TenantProvider, useTenant } from '@/data';
import { pauseResponses, setConnected, startSignedIn } from '@/data/testing';
import { newScannerDevice, type ScannerSettings } from '@/domain';
import {
  loadScannerDevices,
  removeScannerDevice,
  saveScannerDevice,
  setActiveScanner,
  setDefaultScanner,
  useScannerDevices,
} from './scanner-store';

const path = 'scanner-devices';
const onService = () => apiClient.get<ScannerSettings>(path);
const names = ({ devices }: ScannerSettings) => devices.map(({ name }) => name);
const [a, b, c] = [
  newScannerDevice('zebra', 'A'),
  newScannerDevice('sunmi', 'B'),
  newScannerDevice('urovo', 'C'),
];

async function enterWith(settings: Partial<ScannerSettings>) {
  const app = await startSignedIn();
  await apiClient.put(path, { devices: [], defaultDeviceId: null, ...settings });
  const asked = () =>
    app.service.requests.filter((request) => `GET ${path}` === `${request.method} ${request.path}`).length;
  return { ...app, asked };
}

const signedIn = ({ children }: { children: ReactNode }) =>
  createElement(AuthProvider, null, createElement(TenantProvider, null, children));

/**
 * The store sets `loaded` after a failed read too, so this also returns when the service refuses.
 */
async function show() {
  const { result } = renderHook(() => ({ ...useScannerDevices(), tenant: useTenant() }), {
    wrapper: signedIn,
  });
  await waitFor(() => expect(result.current.loaded).toBe(true));
  return result;
}

test('a phone that could not read the list changes only its own entry in it', async () => {
  const { service } = await enterWith({ devices: [a, b], defaultDeviceId: b.id });
  // Only the first read fails, since the save below has to read the list itself.
  service.fail({ outcome: 400, on: /^GET scanner-devices/ });
  const view = await show();
  expect(view.current.syncError).not.toBeNull();
  expect(view.current.devices).toEqual([]);

  // The store knows an empty list at this point. Sending that with C added would wipe out A and B,
  // so the save must start from the service's list.
  await act(() => saveScannerDevice(c));
  expect(await onService()).toMatchObject({ devices: [a, b, c], defaultDeviceId: b.id });
  expect(names(view.current)).toEqual(['A', 'B', 'C']);
});

test.each([null, {}])('the first profile is saved where the service has %j so far', async (nothing) => {
  await enterWith({});
  // Just one answer is faked, so the check at the end reads what the service really holds.
  jest.spyOn(apiClient, 'get').mockResolvedValueOnce(nothing);
  await saveScannerDevice(a);
  expect(await onService()).toMatchObject({ devices: [a] });
});

test('whoever uses a profile that goes returns to the automatic choice', async () => {
  await enterWith({ devices: [a, b], defaultDeviceId: a.id });
  const view = await show();
  await act(() => setActiveScanner(a.id));
  expect(view.current).toMatchObject({ active: a, source: 'selected' });
  // A was both the default and this phone's choice. Removing it clears the default in the same
  // request, and the choice once the answer no longer lists A.
  await act(() => removeScannerDevice(a.id));
  expect(view.current).toMatchObject({ selectedId: null, defaultDeviceId: null, source: 'camera' });

  // The camera is in no list, yet a change to the list must not reset it as it would a missing
  // profile.
  await act(() => setActiveScanner('camera'));
  await act(() => setDefaultScanner(b.id));
  expect(view.current).toMatchObject({ selectedId: 'camera', defaultDeviceId: b.id });
});

test('the list is read once a minute, and again after a failure', async () => {
  const { service, asked } = await enterWith({});
  const view = await show();
  await act(() => loadScannerDevices());
  expect(asked()).toBe(1);

  service.fail({ outcome: 400, on: /^GET scanner-devices/ });
  // A refresh asks again although the list is fresh, which makes two requests. Its failure leaves
  // an error behind, so the plain load after it makes the third.
  await act(() => view.current.refresh());
  expect(view.current.syncError).not.toBeNull();
  await act(() => loadScannerDevices());
  expect(view.current.syncError).toBeNull();
  expect(asked()).toBe(3);
});

test('without a connection a company’s profiles and this phone’s choice come from the device', async () => {
  const { companies } = await enterWith({ devices: [a, b] });
  const view = await show();
  const enter = async (index: number) => {
    const { organizationId = '', companyId = '' } = companies[index] ?? {};
    await act(() => view.current.tenant.selectCompany(organizationId, companyId));
    await waitFor(() => expect(view.current.loaded).toBe(true));
  };
  await act(() => setActiveScanner(b.id));
  // The choice is kept per company, so B doesn't follow the user into the second one.
  await enter(1);
  expect(view.current).toMatchObject({ devices: [], selectedId: null });

  setConnected(false);
  await enter(0);
  // The kept copy already sets `loaded`, before the request has failed; the error therefore needs
  // a wait of its own.
  expect(view.current.active).toEqual(b);
  await waitFor(() => expect(view.current.syncError).toMatch(/^Sunucuya ulaşılamadı/));
});

test('an answer from before a save does not take the save back', async () => {
  const { asked } = await enterWith({ devices: [a] });
  const view = await show();
  const send = global.fetch;
  const release = pauseResponses(/^GET .*scanner-devices/);
  const reload = loadScannerDevices(true);
  await waitFor(() => expect(asked()).toBe(2));
  // The save reads the same path before it writes, and would hang if its answer were held back as
  // well.
  global.fetch = send;

  await act(() => saveScannerDevice(b));
  // The held answer knows only A. The save has been answered since the reload began, so the store
  // drops it.
  release();
  await act(() => reload);
  expect(names(view.current)).toEqual(['A', 'B']);
});
