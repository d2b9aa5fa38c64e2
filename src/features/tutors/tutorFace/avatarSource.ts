import {
  AVATAR_EMBED_ASSET_CHANNEL_SLOT,
  AVATAR_EMBED_ASSET_STATE_SLOT,
  AVATAR_EMBED_PERSONA_SLOT,
  AVATAR_EMBED_PLACE_SLOT,
  type AvatarPlace,
} from "@/avatarPage/slots";
import { CONTENT_ORIGIN, IS_PRODUCTION } from "@/platform/environment";
import { type AvatarChannel, avatarAssetStateMatches } from "@/voice/avatarPage";
import { avatarEmbedHtml } from "./avatarEmbedHtml";

export const AVATAR_CHANNEL: AvatarChannel = IS_PRODUCTION ? "production" : "test";

/** Relative addresses in the page lead here; `CONTENT_ORIGIN` at build time sets the host. */
export const AVATAR_EMBED_BASE_URL = `${CONTENT_ORIGIN}/`;

/** The page comes with the app, but is loaded only when a tutor is to be seen. */
export async function buildAvatarPage(personaKey: string, state: string | null, place: AvatarPlace) {
  const { AVATAR_EMBED_HTML_TEMPLATE } = await import("@/avatarPage/built");
  const isUsable = state !== null && avatarAssetStateMatches(state, personaKey, AVATAR_CHANNEL);
  const html = avatarEmbedHtml(AVATAR_EMBED_HTML_TEMPLATE, AVATAR_EMBED_PERSONA_SLOT, personaKey, {
    stateSlot: AVATAR_EMBED_ASSET_STATE_SLOT,
    channelSlot: AVATAR_EMBED_ASSET_CHANNEL_SLOT,
    stateJson: isUsable ? state : null,
    channel: AVATAR_CHANNEL,
    placeSlot: AVATAR_EMBED_PLACE_SLOT,
    place,
  });
  return { html, baseUrl: AVATAR_EMBED_BASE_URL };
}
