/*
 * Plays one burst that was worked out beforehand and reports once when nothing of it is left.
 * Particles, leaps and wave share one playback and let touches through. The golden mascot mounts
 * later on a clock of his own, and catching him swaps him for the tap effect. Each of these parts
 * stays in a shared set until it ends, and emptying that set calls onDone.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { usePlayback } from "@/ui/moving/Played";
import { type BuiltBurst, buildTapFx, type TapFxSpec } from "./buildBurst";
import { GoldOrvo, Leap } from "./Leap";
import { Particles } from "./Particles";
import { TAP_FX_MS, TapFx } from "./TapFx";
import { WaveLayer } from "./WaveLayer";

type Part = "main" | "gold" | "tap";

const SPARE_MS = 1500;

interface BurstProps {
  built: BuiltBurst;
  /** Once, when every part of it has ended. */
  onDone: (id: number) => void;
}

export function Burst({ built, onDone }: BurstProps) {
  const { id, ctx, duration, particles, leaps, wave, gold } = built;
  const [isGoldThere, setIsGoldThere] = useState(false);
  const [tapFx, setTapFx] = useState<TapFxSpec>();
  // A ref, since the end callbacks need the current set at once and nothing drawn depends on it.
  // Gold counts from the beginning, though he mounts only at gold.start.
  const open = useRef(new Set<Part>(gold ? ["main", "gold"] : ["main"]));

  function end(...parts: Part[]) {
    // `delete` is true only for a part that was still open, so a late or second ending of the same
    // part cannot call onDone again.
    const ended = parts.filter((part) => open.current.delete(part));
    if (ended.length > 0 && open.current.size === 0) onDone(id);
  }

  const playback = usePlayback(duration, () => end("main"));
  const endAll = useEffectEvent(() => end("main", "gold", "tap"));
  useEffect(() => {
    // A last resort in case a playback never reports its end. It waits for the longest run, a tap
    // effect and 1500 ms more.
    const timers = [setTimeout(() => endAll(), duration + TAP_FX_MS + SPARE_MS)];
    if (gold) timers.push(setTimeout(() => setIsGoldThere(true), gold.start));
    return () => timers.forEach(clearTimeout);
  }, [duration, gold]);

  function handleCatch(x: number, y: number) {
    // The tap must be open before gold ends. Otherwise the set could become empty here, and onDone
    // would come before the tap effect had played.
    open.current.add("tap");
    end("gold");
    setIsGoldThere(false);
    gold?.onTap?.();
    setTapFx(buildTapFx(ctx, x, y));
  }

  return (
    <View style={styles.window}>
      <View style={styles.untouched}>
        {wave && (
          <WaveLayer playback={playback} spec={wave} width={ctx.W} gradientId={`celebration-wave-${id}`} />
        )}
        <Particles playback={playback} tracks={particles} />
        {leaps.map((leap) => (
          <Leap key={leap.key} playback={playback} spec={leap} />
        ))}
      </View>
      {gold && isGoldThere && (
        <GoldOrvo
          spec={gold}
          onCatch={handleCatch}
          onGone={() => {
            setIsGoldThere(false);
            end("gold");
          }}
        />
      )}
      {tapFx && (
        <TapFx
          spec={tapFx}
          onDone={() => {
            setTapFx(undefined);
            end("tap");
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  window: { ...StyleSheet.absoluteFill, pointerEvents: "box-none" },
  untouched: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
});
