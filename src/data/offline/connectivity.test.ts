/*
 * Drives the connectivity state through the listeners that `onResume` registers, and checks after
 * each step whether the app counts as online and how often it has resumed.
 */
import { addNetworkStateListener, type NetworkState } from 'expo-network';
import { AppState, type AppStateStatus } from 'react-native';
import { getConnectivity, noteAnswer, onResume } from './connectivity';

test('resumes when the connection is back, and when the app comes to the front with one', async () => {
  const follow = jest.spyOn(AppState, 'addEventListener');
  const resumed = jest.fn();
  onResume(resumed);
  await null;
  // Both helpers call the first listener registered, so they work only after `onResume` has run.
  const report = (state: NetworkState) => jest.mocked(addNetworkStateListener).mock.calls[0]?.[0](state);
  const show = (state: AppStateStatus) => follow.mock.calls[0]?.[1](state);

  // The rows depend on their order: each starts from the state that the one before left, and
  // `resumes` is a running total. For example, the first `noteAnswer` outweighs the failed
  // internet check in the next row, too, until the lost connection clears it; the last one is
  // ignored, as there is no connection.
  const steps: [() => void, { online: boolean; resumes: number }][] = [
    [() => report({}), { online: true, resumes: 0 }],
    [() => report({ isConnected: true, isInternetReachable: false }), { online: false, resumes: 0 }],
    [() => show('background'), { online: false, resumes: 0 }],
    [() => show('active'), { online: false, resumes: 0 }],
    [() => report({ isConnected: true }), { online: true, resumes: 1 }],
    [() => show('inactive'), { online: true, resumes: 1 }],
    [() => show('active'), { online: true, resumes: 2 }],
    // A network that blocks the device's check of the internet, but not the service.
    [() => report({ isConnected: true, isInternetReachable: false }), { online: false, resumes: 2 }],
    [noteAnswer, { online: true, resumes: 3 }],
    [() => report({ isConnected: true, isInternetReachable: false }), { online: true, resumes: 3 }],
    [() => report({ isConnected: false, isInternetReachable: false }), { online: false, resumes: 3 }],
    [noteAnswer, { online: false, resumes: 3 }],
  ];
  for (const [step, expected] of steps) {
    step();
    expect({ online: getConnectivity().online, resumes: resumed.mock.calls.length }).toEqual(expected);
  }
});
