import type { FilePath, SoundSource } from "@/platform/types";

export type * from "@/platform/types";

export const isAppFile = (source: SoundSource): source is { uri: FilePath } =>
  typeof source === "object" && /^(cache|documents)\//.test(source.uri);
