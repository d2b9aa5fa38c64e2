import { isRecord } from "@/services/isRecord";
import { isVoiceServiceBusy } from "@/voice/protocol";

/** "ERR_NETWORK" and "ECONNABORTED" are the HTTP client's own. */
const TRANSPORT_CODE = /^(ERR_|E[A-Z]{2,})/;

const isUsable = (code: unknown): code is string =>
  typeof code === "string" && code.trim() !== "" && !TRANSPORT_CODE.test(code);

const fieldsOf = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {});

/** Nobody has time to listen just now. */
export function isBusy(failure: unknown): boolean {
  const { errorCode, code, response } = fieldsOf(failure);
  const body = fieldsOf(fieldsOf(response).data);
  const codes = [body.code, body.errorCode, errorCode, code, fieldsOf(response).errorCode];
  return isVoiceServiceBusy(codes.find(isUsable));
}
