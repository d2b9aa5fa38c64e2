import { requireNativeModule } from "expo";
import type { WeChatSdk } from "@/platform/types";

export type { WeChatSdk };

/** The open SDK as a native module. Throws in a build that was made without it. */
export const loadWeChatSdk = (): WeChatSdk => requireNativeModule<WeChatSdk>("WeChatOpenSdk");
