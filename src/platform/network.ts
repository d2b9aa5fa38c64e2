import { addNetworkStateListener } from "expo-network";

/** Tells when the device loses its connection and gets it back. Returns the way to stop. */
export function onNetworkChange(listener: (online: boolean) => void): () => void {
  const subscription = addNetworkStateListener(({ isConnected }) => listener(isConnected !== false));
  return () => subscription.remove();
}
