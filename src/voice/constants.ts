// The realtime connection.

/** for the socket to open, and again for the tutor to be ready */
export const VOICE_WS_CONNECT_TIMEOUT_MS = 8000;
export const VOICE_WS_CONNECT_MAX_RETRIES = 2;
/** doubled for each further one */
export const VOICE_WS_RETRY_DELAY_MS = 600;
export const VOICE_WS_PING_INTERVAL_MS = 30_000;

// The replay of a round where streams cannot be played: chunks are gathered into files.

export const INITIAL_BUFFER_DELAY_MS = 120;
export const TTS_INITIAL_BUFFER_TARGET_CHUNKS = 8;
export const TTS_INITIAL_BUFFER_MAX_WAIT_MS = 900;
export const TTS_CHUNK_WAIT_MS = 120;
/** waits for a missing chunk before it is skipped */
export const TTS_MAX_GAP_RETRIES = 5;
export const TTS_PRELOAD_MIN_CHUNKS = 4;
export const TTS_REBUFFER_WAIT_MS = 220;
export const TTS_REBUFFER_MIN_CHUNKS = 6;
