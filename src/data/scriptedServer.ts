import { AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from "axios";
import { compatClient, directClient } from "./http";

interface SentRequest {
  /** "GET /user/info" */
  call: string;
  headers: Record<string, string>;
  body: unknown;
  query: unknown;
}

export interface ScriptedAnswer {
  status?: number;
  data?: unknown;
  headers?: Record<string, string>;
}

type Script = (request: SentRequest) => ScriptedAnswer | "offline" | Promise<ScriptedAnswer | "offline">;

/** For tests: takes the place of the network behind both HTTP clients and lists what was sent. */
export function scriptServer(answer: Script): SentRequest[] {
  const sent: SentRequest[] = [];

  async function adapter(config: InternalAxiosRequestConfig): Promise<AxiosResponse> {
    const request: SentRequest = {
      call: `${config.method?.toUpperCase()} ${config.url}`,
      headers: config.headers.toJSON() as Record<string, string>,
      body: typeof config.data === "string" ? JSON.parse(config.data) : config.data,
      query: config.params,
    };
    sent.push(request);
    const reply = await answer(request);
    if (reply === "offline") throw new AxiosError("Network Error", "ERR_NETWORK", config);
    const { status = 200, data, headers = {} } = reply;
    const response = { status, statusText: "", headers, config, data };
    if (status >= 200 && status < 300) return response;
    throw new AxiosError(
      `Request failed with status code ${status}`,
      "ERR_BAD_RESPONSE",
      config,
      {},
      response,
    );
  }

  compatClient.defaults.adapter = adapter;
  directClient.defaults.adapter = adapter;
  return sent;
}
