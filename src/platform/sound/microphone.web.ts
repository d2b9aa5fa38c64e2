import type { MicrophonePermission } from "@/platform/types";

export type { MicrophonePermission };

/** Never asks the user. A browser that does not tell has still to be asked. */
export async function readMicrophonePermission(): Promise<MicrophonePermission> {
  const name = "microphone" as PermissionName;
  const state = await navigator.permissions.query({ name }).then(
    (status) => status.state,
    () => "prompt",
  );
  return { granted: state === "granted", canAskAgain: state !== "denied" };
}

export async function requestMicrophonePermission(): Promise<MicrophonePermission> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    for (const track of stream.getTracks()) track.stop();
    return { granted: true, canAskAgain: true };
  } catch {
    return { ...(await readMicrophonePermission()), granted: false };
  }
}
