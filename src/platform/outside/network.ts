import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from "expo-network";

/** Tells whether the device is connected, at once and whenever that changes. Returns the way to stop. */
export function onNetworkChange(listener: (online: boolean) => void): () => void {
  const tell = ({ isConnected }: NetworkState) => listener(isConnected !== false);
  const subscription = addNetworkStateListener(tell);
  // Android says nothing about a start without a connection.
  getNetworkStateAsync().then(tell, () => {});
  return () => subscription.remove();
}
