import type * as Browser from "./pcmAudioOpus.web";

// Phones have neither half: the server is told to send and to expect plain samples.
export const createOpusEncoder: typeof Browser.createOpusEncoder | undefined = undefined;
export const createOpusDecoder: typeof Browser.createOpusDecoder | undefined = undefined;
