import { decodeBase64 } from "@/platform/storage/base64";
import { useAuthStore } from "./authStore";
import { textHash } from "./textHash";
import { readTokenAccount } from "./tokenAccount";

const asText = (base64: string) => String.fromCharCode(...decodeBase64(base64));

/** The id of the account at this moment; null when nobody is signed in. */
export const signedInAccount = (): string | null =>
  readTokenAccount(useAuthStore.getState().token ?? "", asText);

/** For what the device keeps for each account: it holds no id of one that has left. */
export const accountMark = (): string => String(textHash(signedInAccount() ?? "anon"));
