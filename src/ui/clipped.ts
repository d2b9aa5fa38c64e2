import { Platform } from "react-native";

/** For what stands out of its frame. Browsers would scroll to it if it were only hidden, and leave it there. */
export const CLIPPED = Platform.select({ web: "clip" as "hidden", default: "hidden" } as const);
