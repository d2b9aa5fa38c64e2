import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";

let holds = 0;

/** Keeps the screen on until the returned function is called. */
export function keepAwake(): () => void {
  holds += 1;
  const tag = `hold-${holds}`;
  const activated = activateKeepAwakeAsync(tag).catch(() => {});
  return () => {
    void activated.then(() => deactivateKeepAwake(tag)).catch(() => {});
  };
}
