import { useAuthStore } from "./authStore";
import { textHash } from "./textHash";
import { accountOfToken } from "./tokenAccount";

/** The id of the account at this moment; null when nobody is signed in. */
export const signedInAccount = (): string | null => accountOfToken(useAuthStore.getState().token);

/** For what the device keeps for each account: it holds no id of one that has left. */
export const accountMark = (): string => String(textHash(signedInAccount() ?? "anon"));
