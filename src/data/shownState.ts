import { createStore } from "zustand/vanilla";

/** What a machine lets a screen see. Nobody hears of a change that is none. */
export function createShownState<State extends object>(initial: State) {
  const { getState, setState, subscribe } = createStore(() => initial);
  return {
    getState,
    subscribe,
    show(change: Partial<State>) {
      const shown = getState();
      const fields = Object.keys(change) as (keyof State)[];
      if (fields.some((field) => change[field] !== shown[field])) setState(change);
    },
  };
}
