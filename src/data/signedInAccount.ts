import { decodeBase64 } from "@/platform/storage/base64";
import { useAuthStore } from "./authStore";
import { readTokenAccount } from "./tokenAccount";

const asText = (base64: string) => String.fromCharCode(...decodeBase64(base64));

/** The id of the account at this moment; null when nobody is signed in. */
export const signedInAccount = (): string | null =>
  readTokenAccount(useAuthStore.getState().token ?? "", asText);
