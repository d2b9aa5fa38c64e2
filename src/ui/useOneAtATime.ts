import { useRef, useState } from "react";

/** Runs one action at a time: whatever is pressed while one is under way does nothing. */
export function useOneAtATime() {
  const isTaken = useRef(false);
  const [isRunning, setIsRunning] = useState(false);

  function run(action: () => Promise<unknown>) {
    if (isTaken.current) return;
    const setTaken = (taken: boolean) => {
      isTaken.current = taken;
      setIsRunning(taken);
    };
    setTaken(true);
    void action().finally(() => setTaken(false));
  }

  return [isRunning, run] as const;
}
