/*
 * Shows the running celebration scenario in a badge and lets a tester step, replay or leave it.
 * The run's store decides what is drawn: the buttons start or stop runs, and the badge follows
 * from the new `active` run.
 */
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { ScenarioBadge } from "@/features/devtools/menu/ScenarioBadge";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import {
  type CelebrationDebugRun,
  runCelebrationHomeScenario,
  stopCelebrationHomeScenario,
  useCelebrationDebugRunStore,
} from "./homeRun";
import {
  celebrationHomeScenarioPosition,
  findCelebrationHomeScenario,
  siblingCelebrationHomeScenario,
} from "./homeScenarios";

/** Floats over the screens while a scripted celebration runs, and steps through them. */
export function CelebrationDebugBadge() {
  // Selecting this one field keeps other changes in the store from drawing the badge again.
  const active = useCelebrationDebugRunStore((state) => state.active);
  // Each run has a badge of its own, so that it begins unfolded.
  return IS_DEBUG_ENABLED && active ? <Badge key={active.runId} run={active} /> : null;
}

/**
 * An id that is not found among the scenarios is shown as its own title.
 */
function Badge({ run: { id, note, restored } }: { run: CelebrationDebugRun }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <ScenarioBadge
      title={findCelebrationHomeScenario(id)?.title ?? id}
      position={celebrationHomeScenarioPosition(id)}
      note={[note, restored && "已还原真实数据"].filter(Boolean).join(" · ")}
      place={{ bottom: bottom + 58 }}
      maxWidth="90%"
      onStep={(step) => {
        // Without a neighbour in that direction the step does nothing and the present run goes on.
        const sibling = siblingCelebrationHomeScenario(id, step);
        if (sibling) runCelebrationHomeScenario(sibling.id);
      }}
      onReplay={() => runCelebrationHomeScenario(id)}
      onExit={() => stopCelebrationHomeScenario({ returnToDebug: true })}
    />
  );
}
