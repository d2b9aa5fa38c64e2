import { useEffect, useRef, useState } from "react";
import { keyValueStore } from "@/platform/storage/keyValueStore";

const KEY = "selvano.voice.avatarTeacherOn.v1";

/** Whether the learner wants to see the tutor during a call. */
export function useAvatarTeacherPref(): [isOn: boolean, setOn: (isOn: boolean) => void] {
  const [isOn, setIsOn] = useState(true);
  const isStoredOutdated = useRef(false);

  useEffect(() => {
    const take = (value: string | null) => {
      if (!isStoredOutdated.current && value === "off") setIsOn(false);
    };
    keyValueStore
      .getItem(KEY)
      .then(take)
      .catch(() => {});
    return () => {
      isStoredOutdated.current = true;
    };
  }, []);

  function choose(next: boolean) {
    isStoredOutdated.current = true;
    setIsOn(next);
    keyValueStore.setItem(KEY, next ? "on" : "off").catch(() => {});
  }
  return [isOn, choose];
}
