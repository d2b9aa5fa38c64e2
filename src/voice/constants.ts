/** for the socket to open, and again for the tutor to be ready */
export const VOICE_WS_CONNECT_TIMEOUT_MS = 8000;
export const VOICE_WS_CONNECT_MAX_RETRIES = 2;
/** doubled for each further one */
export const VOICE_WS_RETRY_DELAY_MS = 600;
export const VOICE_WS_PING_INTERVAL_MS = 30_000;
