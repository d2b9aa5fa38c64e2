import { directClient } from "@/data/http";
import type { WordSnapPackDetail, WordSnapPackList } from "./packs";
import { validateWordSnapDetail, validateWordSnapList } from "./validatePacks";

const PACKS_PATH = "/front/wordsnap/v1/packs";
const LOAD_TIMEOUT_MS = 8000;

const packPath = (slug: string) => `${PACKS_PATH}/${encodeURIComponent(slug)}`;

export async function listWordSnapPacks(
  expectedSpaceId?: number,
  signal?: AbortSignal,
): Promise<WordSnapPackList> {
  const { data } = await directClient.get(PACKS_PATH, { signal, timeout: LOAD_TIMEOUT_MS });
  return validateWordSnapList(data, expectedSpaceId);
}

/** Without a difficulty it tells which ones there are. A pack for another learning space is refused. */
export async function getWordSnapPack(
  slug: string,
  difficulty = "",
  expectedSpaceId?: number | string,
  signal?: AbortSignal,
): Promise<WordSnapPackDetail> {
  const params = { difficulty: difficulty || undefined };
  const { data } = await directClient.get(packPath(slug), { params, signal, timeout: LOAD_TIMEOUT_MS });
  return validateWordSnapDetail(data, expectedSpaceId);
}

export interface WordSnapProgressSubmission {
  difficulty: string;
  /** The server counts an attempt once. */
  attemptId: string;
  versionId: number;
  correct: number;
  total: number;
  durationMs: number;
}

export async function submitWordSnapProgress(
  slug: string,
  submission: WordSnapProgressSubmission,
): Promise<void> {
  await directClient.post(`${packPath(slug)}/progress`, submission);
}
