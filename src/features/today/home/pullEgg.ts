import type { MessageKey } from "@/i18n/messages";
import type { Clock } from "@/platform/clock";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import type { HapticTone } from "@/theme/haptics";

interface Creature {
  key: string;
  picture: string;
  line: MessageKey;
  chance: number;
  isRare: boolean;
}

const ORVO: Creature = {
  key: "orvo",
  picture: "🐬",
  line: "pull_egg_line_orvo",
  chance: 1,
  isRare: false,
};

/** In the order of the draw; the last one takes what the others leave. */
const CREATURES: Creature[] = [
  { key: "whale", picture: "🐋", line: "pull_egg_line_whale", chance: 0.02, isRare: true },
  { key: "octopus", picture: "🐙", line: "pull_egg_line_octopus", chance: 0.05, isRare: true },
  { key: "turtle", picture: "🐢", line: "pull_egg_line_turtle", chance: 0.08, isRare: true },
  ORVO,
];

export function drawCreature(random = Math.random()): Creature {
  let sum = 0;
  const isDrawn = ({ chance }: Creature) => {
    sum += chance;
    return sum >= random;
  };
  return CREATURES.find(isDrawn) ?? ORVO;
}

const TALLY_KEY = "selvano:pull-egg-dex";

/** Counts the creature. What cannot be read is left as it is. */
export async function recordDraw(key: string): Promise<void> {
  try {
    const tally: Record<string, number> = JSON.parse((await keyValueStore.getItem(TALLY_KEY)) ?? "{}");
    await keyValueStore.setItem(TALLY_KEY, JSON.stringify({ ...tally, [key]: (tally[key] ?? 0) + 1 }));
  } catch {
    // It is only a game.
  }
}

const REVEALED_AT = -110;
const KEPT_UNTIL = -95;
const CELEBRATION_MS = 1400;

export interface PullEggState {
  creature: Creature;
  /** Its bubble shows. */
  isRevealed: boolean;
  isCelebrating: boolean;
}

interface Surroundings {
  clock: Clock;
  haptic: (tone: HapticTone) => void;
  draw?: () => Creature;
  onChange: (state: PullEggState) => void;
}

/** What happens to the creature above a list while the list is pulled down and let go. */
export function createPullEgg({ clock, haptic, draw = drawCreature, onChange }: Surroundings) {
  let state: PullEggState = { creature: ORVO, isRevealed: false, isCelebrating: false };
  let stopCelebration = () => {};
  const change = (next: Partial<PullEggState>) => {
    state = { ...state, ...next };
    onChange(state);
  };

  return {
    initial: state,
    /** The offset is that of the list, below zero above its top. */
    onPull(offsetY: number, dragging: boolean) {
      if (state.isCelebrating) return;
      if (dragging && !state.isRevealed && offsetY <= REVEALED_AT) {
        change({ creature: draw(), isRevealed: true });
        haptic("threshold");
      } else if (state.isRevealed && offsetY > KEPT_UNTIL) change({ isRevealed: false });
    },
    onRelease(offsetY: number) {
      if (state.isCelebrating) return;
      if (!state.isRevealed || offsetY > KEPT_UNTIL) {
        if (state.isRevealed) change({ isRevealed: false });
        return;
      }
      change({ isCelebrating: true });
      void recordDraw(state.creature.key);
      haptic(state.creature.isRare ? "success" : "warning");
      stopCelebration();
      stopCelebration = clock.after(CELEBRATION_MS, () =>
        change({ isCelebrating: false, isRevealed: false }),
      );
    },
    dispose: () => stopCelebration(),
  };
}
