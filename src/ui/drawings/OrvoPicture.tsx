import { Image } from "expo-image";

const PICTURES = {
  /** Bathes in a beaker. */
  beaker: require("@/assets/orvo/beaker.svg"),
  /** Sails in a paper boat. */
  boat: require("@/assets/orvo/boat.svg"),
  /** Calls through a megaphone, and has no white edge: he stands on a card. */
  caller: require("@/assets/orvo/caller.svg"),
  /** A spider lives in his wordbook. */
  cobweb: require("@/assets/orvo/cobweb.svg"),
  /** Fences with a pencil. */
  duel: require("@/assets/orvo/duel.svg"),
  /** Looks through a magnifying glass, and has no white edge: he stands behind something. */
  examiner: require("@/assets/orvo/examiner.svg"),
  /** Leaps out of the water. */
  leap: require("@/assets/orvo/leap.svg"),
  /** Brings a letter. */
  letter: require("@/assets/orvo/letter.svg"),
  /** Wears a medal. */
  medal: require("@/assets/orvo/medal.svg"),
  /** Wears a plaster. */
  plaster: require("@/assets/orvo/plaster.svg"),
  /** Calls somebody out. */
  megaphone: require("@/assets/orvo/megaphone.svg"),
  /** Cheers. */
  pompoms: require("@/assets/orvo/pompoms.svg"),
  /** Looks through a magnifying glass. */
  search: require("@/assets/orvo/search.svg"),
  /** Plants a flag on a pile of books. */
  summit: require("@/assets/orvo/summit.svg"),
  /** Has a cup of tea. */
  tea: require("@/assets/orvo/tea.svg"),
  /** Draws a line with a pencil, whose tip is at 10.5 % of the width and 89.5 % of the height. */
  writes: require("@/assets/orvo/writes.svg"),
};

interface OrvoPictureProps {
  name: keyof typeof PICTURES;
  size?: number;
}

/** The mascot at something. It only decorates: screen readers pass it by. */
export const OrvoPicture = ({ name, size = 132 }: OrvoPictureProps) => (
  <Image
    source={PICTURES[name]}
    accessible={false}
    aria-hidden
    pointerEvents="none"
    style={{ width: size, height: size }}
  />
);
