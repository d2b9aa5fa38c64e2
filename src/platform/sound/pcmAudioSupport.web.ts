export const hasSound = typeof AudioContext === "function";
/** Browsers give the microphone to secure pages only. */
export const hasMicrophone = navigator.mediaDevices !== undefined && typeof AudioWorkletNode === "function";
export const encodesOpus = typeof AudioEncoder === "function";
export const decodesOpus = typeof AudioDecoder === "function";
