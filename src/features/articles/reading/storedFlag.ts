import { useEffect, useState } from "react";
import { keyValueStore } from "@/platform/storage/keyValueStore";

/**
 * A yes or no that the device keeps. It is read when the code of its screen arrives: known before the screen is
 * drawn, it moves nothing there.
 */
export function storedFlag(key: string) {
  const flag = {
    /** undefined until it has been read */
    value: undefined as boolean | undefined,
    reading: keyValueStore.getItem(key).then(
      (stored) => {
        flag.value ??= stored === "1";
      },
      () => {},
    ),
    keep(value: boolean) {
      flag.value = value;
      keyValueStore.setItem(key, value ? "1" : "0").catch(() => {});
    },
  };
  return flag;
}

export function useStoredFlag(
  flag: ReturnType<typeof storedFlag>,
): [value: boolean | undefined, keep: (value: boolean) => void] {
  const [value, setValue] = useState(flag.value);
  useEffect(() => {
    let isMounted = true;
    void flag.reading.then(() => isMounted && setValue(flag.value));
    return () => {
      isMounted = false;
    };
  }, [flag]);
  return [
    value,
    (next) => {
      flag.keep(next);
      setValue(next);
    },
  ];
}
