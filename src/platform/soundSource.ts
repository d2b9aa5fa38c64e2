import type { FilePath, SoundSource } from "./types";

export type * from "./types";

export const isAppFile = (source: SoundSource): source is { uri: FilePath } =>
  typeof source === "object" && /^(cache|documents)\//.test(source.uri);
