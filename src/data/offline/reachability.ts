import * as Network from 'expo-network';

/** What the device knows of its connection; an absent flag is undetermined. */
export type Reachability = { connected?: boolean; internetReachable?: boolean };

const read = (state: Network.NetworkState): Reachability => ({
  connected: state.isConnected,
  internetReachable: state.isInternetReachable,
});

export const readReachability = async () => read(await Network.getNetworkStateAsync());

/** Reports the connection as it is now, and every change from then on. */
export function watchReachability(listener: (reading: Reachability) => void): void {
  Network.addNetworkStateListener((state) => listener(read(state)));
  readReachability().then(listener, () => {});
}
