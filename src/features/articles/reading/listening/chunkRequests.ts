import { isHttpClientFailure } from "@/data/http";
import { type Clock, sleep } from "@/platform/clock";
import { StaleAsyncOperationError } from "@/services/asyncGeneration";
import type { ReadAloudChunk } from "./readPlan";

interface ChunkServices {
  fetchAudio(chunkIndex: number): Promise<ReadAloudChunk>;
  /** A chunk that nobody waits for any more is not asked for again. */
  isWanted(chunkIndex: number): boolean;
  clock: Clock;
}

interface Request {
  answer: Promise<ReadAloudChunk>;
  patience: Patience;
}

interface Patience {
  retries: number;
}

const MAX_RETRIES = 5;
const FIRST_WAIT_MS = 200;
const LONGEST_WAIT_MS = 1600;
/** An address that ends sooner than this might end while its sound loads. */
const EXPIRY_MARGIN_MS = 15_000;

/** The server speaks a chunk when it is first asked for it, and until it has finished says so. */
function preparationBusy(error: unknown): boolean {
  const answer = isHttpClientFailure(error) ? (error.response?.data as { message?: unknown } | null) : null;
  const message = answer?.message ?? (error as Error | null)?.message;
  return /article read aloud is being prepared/i.test(String(message));
}

/** Asks for the chunks of one article, each once as long as its address is good. */
export function createChunkRequests({ fetchAudio, isWanted, clock }: ChunkServices) {
  const requests = new Map<number, Request>();
  /** The very first request; the others wait for it, since with it the server begins its work on the article. */
  let startup: Promise<unknown> | null = null;
  let firstAudioReady = false;

  async function ask(chunkIndex: number, patience: Patience): Promise<ReadAloudChunk> {
    for (;;) {
      try {
        const answer = await fetchAudio(chunkIndex);
        firstAudioReady = true;
        return answer;
      } catch (error) {
        if (!preparationBusy(error) || patience.retries === MAX_RETRIES) throw error;
      }
      const wait = Math.min(LONGEST_WAIT_MS, FIRST_WAIT_MS * 2 ** patience.retries);
      patience.retries += 1;
      await sleep(clock, wait);
      if (!isWanted(chunkIndex)) throw new StaleAsyncOperationError();
    }
  }

  function start(chunkIndex: number): Request {
    const patience = { retries: 0 };
    const request = { patience, answer: ask(chunkIndex, patience) };
    requests.set(chunkIndex, request);
    const forget = () => {
      if (requests.get(chunkIndex) === request) requests.delete(chunkIndex);
    };
    request.answer.catch(forget);
    if (!firstAudioReady && !startup) {
      const isOver = () => {
        startup = null;
      };
      startup = request.answer.then(isOver, isOver);
    }
    return request;
  }

  const isGood = ({ urlExpiresAt }: ReadAloudChunk) =>
    !urlExpiresAt || Date.parse(urlExpiresAt) - clock.now() >= EXPIRY_MARGIN_MS;

  /** Whoever asks anew for a chunk that is being prepared waits as patiently as the first. */
  return async function get(chunkIndex: number): Promise<ReadAloudChunk> {
    const known = requests.get(chunkIndex);
    if (known) {
      known.patience.retries = 0;
      const answer = await known.answer;
      if (isGood(answer)) return answer;
      if (requests.get(chunkIndex) === known) requests.delete(chunkIndex);
    }
    if (startup) {
      await startup;
      if (!isWanted(chunkIndex)) throw new StaleAsyncOperationError();
    }
    return (requests.get(chunkIndex) ?? start(chunkIndex)).answer;
  };
}
