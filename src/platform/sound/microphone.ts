import { getRecordingPermissionsAsync, requestRecordingPermissionsAsync } from "expo-audio";
import type { MicrophonePermission } from "@/platform/types";

export type { MicrophonePermission };

/** Never asks the user. */
export const readMicrophonePermission = (): Promise<MicrophonePermission> => getRecordingPermissionsAsync();

export const requestMicrophonePermission = (): Promise<MicrophonePermission> =>
  requestRecordingPermissionsAsync();
