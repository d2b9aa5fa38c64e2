import type { AxiosResponse } from "axios";
import { compatClient, directClient } from "@/data/http";
import { refreshProgressAfterPause } from "./refreshProgress";

/** An article read or heard, a text written to order, a word marked. A review refreshes when it is closed. */
const EARNING =
  /\/(article\/read|article\/v1\/listen|recommend\/mark-read|express\/v1\/generate|word\/add(\/enhanced)?|word\/v1\/add)$/;

const isRefused = (answer: unknown) => Boolean((answer as { code?: number } | undefined)?.code);

/** Whatever screen the learner earns something on, all others know that what they show of it is old. */
export function followEarnings(): void {
  const follow = (response: AxiosResponse) => {
    if (EARNING.test(response.config.url ?? "") && !isRefused(response.data)) refreshProgressAfterPause();
    return response;
  };
  for (const client of [compatClient, directClient]) client.interceptors.response.use(follow);
}
