/*
 * Keeps the microphone permission status for a component and asks the user when that can help. One
 * closure per mounted hook holds the latest status and a count of answers; reads and requests both
 * go through `take`, which updates these and then the React state. The status is read again on
 * mounting, when the app becomes active and when the platform reports a change.
 */
import { useEffect, useState } from "react";
import type { MessageKey } from "@/i18n/messages";
import { onAppStateChange } from "@/platform/appState";
import { openSystemSettings } from "@/platform/outside/links";
import {
  type MicrophonePermission,
  onMicrophonePermissionChange,
  readMicrophonePermission,
  requestMicrophonePermission,
} from "@/platform/sound/microphone";

/** "blocked": only the system's settings can change it now. */
type MicPermissionStatus = "undetermined" | "granted" | "blocked";

/**
 * Only an explicit `canAskAgain: false` blocks; a missing answer stays undetermined. A grant is
 * checked first, so it wins even when the system can't ask again.
 */
export function resolveMicPermissionState(answer?: MicrophonePermission | null): MicPermissionStatus {
  if (answer?.granted) return "granted";
  return answer?.canAskAgain === false ? "blocked" : "undetermined";
}

/** Says that the microphone is off and where it can be allowed. */
export const MIC_DENIED_TEXT: MessageKey = openSystemSettings
  ? "core_voice_err_mic_denied"
  : "core_voice_err_mic_denied_browser";

export const shouldRequestMicPermission = (status: MicPermissionStatus) => status === "undetermined";
export const shouldGuideToSettings = (status: MicPermissionStatus) => status === "blocked";

const triesTo = (openSettings: () => Promise<void>) => async (): Promise<boolean> => {
  try {
    await openSettings();
    return true;
  } catch (error) {
    console.warn("[MicPermission] openSettings failed", error);
    return false;
  }
};

function createMicrophonePermission(onChange: (status: MicPermissionStatus) => void) {
  // Held beside the React state so that `ensureGranted` can act on a new answer without waiting
  // for a render.
  let latest: MicPermissionStatus = "undetermined";
  let answers = 0;

  function take(answer: MicrophonePermission) {
    answers += 1;
    latest = resolveMicPermissionState(answer);
    onChange(latest);
    return latest;
  }

  async function refresh(): Promise<MicPermissionStatus> {
    // If a read starts at count 0 and a request is answered before it returns, the count is 1 and
    // the result of the read is dropped.
    const before = answers;
    try {
      const answer = await readMicrophonePermission();
      // What the user has said meanwhile is newer.
      return before === answers ? take(answer) : latest;
    } catch {
      // A failed read keeps the last known status.
      return latest;
    }
  }

  return {
    refresh,
    /** Asks the user when the system still lets it. For the moment before a recording. */
    async ensureGranted(): Promise<boolean> {
      if (latest === "granted" || (await refresh()) === "granted") return true;
      if (!shouldRequestMicPermission(latest)) return false;
      try {
        return take(await requestMicrophonePermission()) === "granted";
      } catch {
        return false;
      }
    },
    /** Undefined where there are none to open. Resolves to whether they did. */
    openSettings: openSystemSettings && triesTo(openSystemSettings),
  };
}

export function useMicrophonePermission() {
  const [status, setStatus] = useState<MicPermissionStatus>("undetermined");
  // The initializer runs once per mount, so `latest` and the returned functions survive later
  // renders.
  const [permission] = useState(() => createMicrophonePermission(setStatus));
  useEffect(() => {
    void permission.refresh();
    return onAppStateChange((state) => {
      if (state === "active") void permission.refresh();
    });
  }, [permission]);
  useEffect(() => onMicrophonePermissionChange(() => void permission.refresh()), [permission]);
  return {
    status,
    isGranted: status === "granted",
    isBlocked: shouldGuideToSettings(status),
    ...permission,
  };
}
