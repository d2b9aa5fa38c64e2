import { decodeBase64 as decodeBytes } from "@/platform/storage/base64";

/** Whose token it is, as its payload says; the decoder turns base64 into text. */
export function readTokenAccount(token: string, decodeBase64: (text: string) => string): string | null {
  const [, payload] = token.split(".");
  if (!payload) return null;
  try {
    const base64 = payload.replaceAll("-", "+").replaceAll("_", "/");
    const claims = JSON.parse(decodeBase64(base64.padEnd(Math.ceil(base64.length / 4) * 4, "=")));
    const account =
      claims.public_uid && typeof claims.public_uid === "string" ? claims.public_uid : claims.sub;
    return account && typeof account === "string" ? account : null;
  } catch {
    return null;
  }
}

const asText = (base64: string) => String.fromCharCode(...decodeBytes(base64));

export const accountOfToken = (token: string | null): string | null => readTokenAccount(token ?? "", asText);
