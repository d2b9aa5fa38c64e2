import { API_ORIGIN, buildSettings } from "@/platform/environment";

/** Where the pictures and sounds of the showcase are. */
export const SHOWCASE_CDN_BASE = `${(buildSettings.showcaseOrigin ?? API_ORIGIN).replace(/\/$/, "")}/landing/showcase/v1`;
