import type { MicrophonePermission } from "@/platform/types";

export type { MicrophonePermission };

/** Rejects in browsers that do not tell. */
const readStatus = async () => navigator.permissions.query({ name: "microphone" as PermissionName });

/** Never asks the user. A browser that does not tell has still to be asked. */
export async function readMicrophonePermission(): Promise<MicrophonePermission> {
  const state = await readStatus().then(
    (status) => status.state,
    () => "prompt",
  );
  return { granted: state === "granted", canAskAgain: state !== "denied" };
}

/** The user allows or forbids it beside the address, while the page stays in front. */
export function onMicrophonePermissionChange(listener: () => void): () => void {
  const end = new AbortController();
  readStatus()
    .then((status) => status.addEventListener("change", listener, { signal: end.signal }))
    .catch(() => {});
  return () => end.abort();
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
