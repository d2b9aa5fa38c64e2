// What this device can do, known without loading anything.
export const hasSound: boolean = true;
export const hasMicrophone: boolean = true;
export const encodesOpus: boolean = false;
export const decodesOpus: boolean = false;
