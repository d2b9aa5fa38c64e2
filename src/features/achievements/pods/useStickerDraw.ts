import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { getStickers } from "./api";
import { drawIndexes } from "./drawIndexes";
import type { StickerTone } from "./records";

interface Draw {
  tone?: StickerTone;
  /** the messages on show, by their place in the tone */
  indexes: number[];
  /** the chosen one among them */
  selected: number;
  /** Each draw is told from the one before. */
  round: number;
}

const EMPTY: Draw = { indexes: [], selected: 0, round: 0 };

const drawFrom = (tone: StickerTone | undefined, round: number): Draw => ({
  tone,
  indexes: drawIndexes(tone?.messages.length ?? 0),
  selected: 0,
  round,
});

/** The sticker catalogue, and a few of its messages drawn at random. */
export function useStickerDraw(defaultTone?: string) {
  const { data, isError, refetch } = useQuery({
    queryKey: ["stickers", defaultTone],
    queryFn: async () => {
      const tones = await getStickers();
      return { tones, first: drawFrom(tones.find(({ tone }) => tone === defaultTone) ?? tones[0], 0) };
    },
    ...AT_EACH_VISIT,
  });
  const [chosen, setDraw] = useState<Draw>();
  const draw = chosen ?? data?.first ?? EMPTY;
  const pickTone = (tone?: StickerTone) => setDraw(drawFrom(tone, draw.round + 1));

  const index = draw.indexes[draw.selected];
  return {
    ...draw,
    /** Absent until they have come. */
    tones: data?.tones,
    hasFailed: isError,
    retry: () => void refetch(),
    /** What is sent for the chosen message. */
    stickerKey: draw.tone && index !== undefined ? `${draw.tone.tone}:${index}` : undefined,
    pickTone,
    pickMessage: (selected: number) => setDraw({ ...draw, selected }),
    shuffle: () => pickTone(draw.tone),
  };
}
