// The places of the page that the app fills in before it opens it. Each holds what counts while it is empty.

export const AVATAR_EMBED_PERSONA_SLOT = "/*QX_AVATAR_PERSONA*/null";
export const AVATAR_EMBED_ASSET_STATE_SLOT = "/*QX_AVATAR_ASSET_STATE*/null";
export const AVATAR_EMBED_ASSET_CHANNEL_SLOT = '/*QX_AVATAR_ASSET_CHANNEL*/"test"';
/** where the tutor stands */
export const AVATAR_EMBED_PLACE_SLOT = '/*QX_AVATAR_PLACE*/"call"';

/** In a call the tutor leans out of a porthole; on a stage the figure fades out at its foot. */
export type AvatarPlace = "call" | "stage";
