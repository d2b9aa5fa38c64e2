import { onAppStateChange } from "@/platform/appState";
import { onNetworkChange } from "@/platform/outside/network";
import { useAuthStore } from "./authStore";

/** For what waits on the device: calls when the network is back, the app comes to the front, or somebody signs in. */
export function sendWhenPossible(send: () => void): void {
  onNetworkChange((online) => {
    if (online) send();
  });
  onAppStateChange((state) => {
    if (state === "active") send();
  });
  useAuthStore.subscribe(({ token }, before) => {
    if (token && token !== before.token) send();
  });
}
