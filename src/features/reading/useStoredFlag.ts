import { useEffect, useState } from "react";
import { keyValueStore } from "@/platform/keyValueStore";

/** A yes or no that the device keeps; undefined until it has been read. */
export function useStoredFlag(key: string): [flag: boolean | undefined, keep: (flag: boolean) => void] {
  const [flag, setFlag] = useState<boolean>();

  useEffect(() => {
    let isMounted = true;
    keyValueStore.getItem(key).then(
      (stored) => isMounted && setFlag(stored === "1"),
      () => {},
    );
    return () => {
      isMounted = false;
    };
  }, [key]);

  function keep(next: boolean) {
    setFlag(next);
    keyValueStore.setItem(key, next ? "1" : "0").catch(() => {});
  }

  return [flag, keep];
}
