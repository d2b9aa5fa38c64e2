import { useEffect, useState } from "react";
import {
  loadCachedUserSettings,
  subscribeCachedUserSettings,
  type UserSettings,
} from "@/services/userSettings";
import { getApiClientCachedSettingsSnapshot } from "./http";

/** The settings as the device keeps them, followed live; empty when there are none. */
export function useCachedSettings(): UserSettings {
  const [settings, setSettings] = useState(() => getApiClientCachedSettingsSnapshot() ?? {});
  useEffect(() => {
    let isCurrent = true;
    const unsubscribe = subscribeCachedUserSettings((changed) => {
      isCurrent = false;
      setSettings(changed);
    });
    loadCachedUserSettings().then((stored) => {
      if (stored && isCurrent) setSettings(stored);
    });
    return () => {
      isCurrent = false;
      unsubscribe();
    };
  }, []);
  return settings;
}
