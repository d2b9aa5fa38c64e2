import { useEffect, useState } from "react";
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

/** The sticker catalogue, and a few of its messages drawn at random. */
export function useStickerDraw(defaultTone?: string) {
  const [tones, setTones] = useState<StickerTone[]>();
  const [draw, setDraw] = useState<Draw>(EMPTY);
  const [hasFailed, setHasFailed] = useState(false);

  const drawFrom = (tone?: StickerTone) =>
    setDraw(({ round }) => ({
      tone,
      indexes: drawIndexes(tone?.messages.length ?? 0),
      selected: 0,
      round: round + 1,
    }));

  useEffect(() => {
    if (hasFailed) return;
    let isWanted = true;
    getStickers().then(
      (loaded) => {
        if (!isWanted) return;
        setTones(loaded);
        drawFrom(loaded.find(({ tone }) => tone === defaultTone) ?? loaded[0]);
      },
      () => isWanted && setHasFailed(true),
    );
    return () => {
      isWanted = false;
    };
  }, [defaultTone, hasFailed]);

  const index = draw.indexes[draw.selected];
  return {
    ...draw,
    /** Absent until they have come. */
    tones,
    hasFailed,
    retry: () => setHasFailed(false),
    /** What is sent for the chosen message. */
    stickerKey: draw.tone && index !== undefined ? `${draw.tone.tone}:${index}` : undefined,
    pickTone: drawFrom,
    pickMessage: (selected: number) => setDraw((before) => ({ ...before, selected })),
    shuffle: () => drawFrom(draw.tone),
  };
}
