import { asRecord } from "@/services/isRecord";
import { isVoiceServiceBusy } from "@/voice/protocol";

/** "ERR_NETWORK" and "ECONNABORTED" are the HTTP client's own. */
const TRANSPORT_CODE = /^(ERR_|E[A-Z]{2,})/;

const isUsable = (code: unknown): code is string =>
  typeof code === "string" && code.trim() !== "" && !TRANSPORT_CODE.test(code);

/** Nobody has time to listen just now. */
export function isBusy(failure: unknown): boolean {
  const { errorCode, code, response } = asRecord(failure);
  const body = asRecord(asRecord(response).data);
  const codes = [body.code, body.errorCode, errorCode, code, asRecord(response).errorCode];
  return isVoiceServiceBusy(codes.find(isUsable));
}
