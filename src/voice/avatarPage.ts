import { isRecord } from "@/services/isRecord";
import type { AvatarCommand } from "./avatarCommand";

// How the app and the page that draws the animated teacher talk with each other.

/** Functions of the page. */
export const AVATAR_EMBED_GLOBAL = "__qxAvatar";
export const AVATAR_ASSET_ACK_GLOBAL = "__qxAvatarAssetAck";
/** A state that another version of the page's runtime has left is of no use. */
export const AVATAR_ASSET_RUNTIME_VERSION = 1;
/** in characters */
export const AVATAR_ASSET_STATE_LIMIT = 131_072;

const ASSET_SCHEMA_VERSION = 1;
const LONGEST_DIAGNOSTIC = 300;
const REQUEST_ID = /^[\w-]{1,100}$/;

/** Where the app comes from: each keeps the page's assets to itself. */
export type AvatarChannel = "production" | "test";

const STATUSES = ["loading", "ready", "failed"] as const;
type AvatarStatus = (typeof STATUSES)[number];

export type AvatarEmbedEvent =
  | { type: "ready" }
  | { type: "status"; status: AvatarStatus }
  | { type: "diagnostic"; message: string }
  /** The page asks to have its assets' state kept; `json` is its own. */
  | { type: "assetState"; requestId: string; json: string };

const callIfThere = (name: string, parameters: string) =>
  `window.${name}&&window.${name}(${parameters});true;`;

export const avatarEmbedScript = (commands: readonly AvatarCommand[]): string =>
  callIfThere(AVATAR_EMBED_GLOBAL, JSON.stringify(commands));

export const avatarAssetAckScript = (requestId: string, isKept: boolean): string =>
  callIfThere(AVATAR_ASSET_ACK_GLOBAL, `${JSON.stringify(requestId)},${isKept}`);

function parseRecord(text: string): Record<string, unknown> | undefined {
  try {
    const value = JSON.parse(text);
    return isRecord(value) ? value : undefined;
  } catch {
    return undefined;
  }
}

/** What the page has posted; anything unknown is nothing. */
export function parseAvatarEmbedEvent(text: string): AvatarEmbedEvent | undefined {
  const { type, status, message, requestId, json } = parseRecord(text) ?? {};
  switch (type) {
    case "ready":
      return { type };
    case "status": {
      const known = STATUSES.find((one) => one === status);
      return known && { type, status: known };
    }
    case "diagnostic":
      return typeof message === "string"
        ? { type, message: message.slice(0, LONGEST_DIAGNOSTIC) }
        : undefined;
    case "assetState": {
      if (typeof requestId !== "string" || !REQUEST_ID.test(requestId)) return undefined;
      const isShort = typeof json === "string" && json.length <= AVATAR_ASSET_STATE_LIMIT;
      return isShort ? { type, requestId, json } : undefined;
    }
  }
  return undefined;
}

const idOf = (personaKey: string) => personaKey.trim().toLowerCase();

export const avatarAssetStorageKey = (personaKey: string, channel: AvatarChannel): string =>
  `qx:avatar-assets:v${AVATAR_ASSET_RUNTIME_VERSION}:${channel}:${idOf(personaKey)}`;

/** Whether the page of this tutor can go on from a state. */
export function avatarAssetStateMatches(state: string, personaKey: string, channel: AvatarChannel): boolean {
  if (state.length > AVATAR_ASSET_STATE_LIMIT) return false;
  const found = parseRecord(state);
  return (
    found?.schemaVersion === ASSET_SCHEMA_VERSION &&
    found.runtimeVersion === AVATAR_ASSET_RUNTIME_VERSION &&
    found.personaId === idOf(personaKey) &&
    found.channel === channel
  );
}
