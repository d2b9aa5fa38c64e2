import { getRecordingPermissionsAsync, requestRecordingPermissionsAsync } from "expo-audio";
import type { MicrophonePermission } from "@/platform/types";

export type { MicrophonePermission };

/** Never asks the user. */
export const readMicrophonePermission = (): Promise<MicrophonePermission> => getRecordingPermissionsAsync();

/** Phones end the app, or bring it back to the front, when the user has changed their mind. */
export const onMicrophonePermissionChange = (_listener: () => void) => () => {};

export const requestMicrophonePermission = (): Promise<MicrophonePermission> =>
  requestRecordingPermissionsAsync();
