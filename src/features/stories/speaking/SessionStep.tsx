/*
 * Switches an opened episode between its list of expressions and the practice cards. The list can
 * start practice with chosen ids, which are kept here because only one of the two views is mounted
 * at a time. Changing tabs therefore restarts the cards, but the choice of expressions remains.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { PillTab } from "@/features/stories/shows/PillTab";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useSideMargin } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import type { SpeakingEpisode, SpeakingShow } from "./api";
import { LearnList } from "./LearnList";
import { PracticeRecall } from "./PracticeRecall";

interface SessionStepProps {
  show: SpeakingShow | null;
  episode: SpeakingEpisode;
}

/** The work on an episode: its expressions as a list, and as cards. */
export function SessionStep({ show, episode }: SessionStepProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const sideMargin = useSideMargin();
  const [mode, setMode] = useState<"learn" | "practice">("learn");
  /** Ids; null stands for all. */
  const [selection, setSelection] = useState<string[] | null>(null);

  function startPractice(ids: string[]) {
    // An empty choice means the whole episode. Kept as an empty array, it would let no expression
    // through the filter, and practice would open on its closing pane.
    setSelection(ids.length > 0 ? ids : null);
    // Set together with the selection, so the cards mount with the new choice and begin at the
    // first one.
    setMode("practice");
  }

  // The filter walks the episode's own expressions, so the cards follow the episode's order and
  // not that of the ids: ids "7" and "2" on expressions 2, 5 and 7 give 2, then 7. With a null
  // selection the test falls back to true and all pass.
  return (
    <View style={styles.session}>
      <View
        accessibilityRole="tablist"
        style={[styles.modes, { marginHorizontal: sideMargin, backgroundColor: colors.controlFillPressed }]}
      >
        {(["learn", "practice"] as const).map((one) => (
          <PillTab
            key={one}
            label={t(one === "learn" ? "speaking_mode_learn" : "speaking_mode_practice")}
            isSelected={one === mode}
            onPress={() => setMode(one)}
            style={styles.mode}
          />
        ))}
      </View>
      {mode === "learn" ? (
        <LearnList episode={episode} onStartPractice={startPractice} />
      ) : (
        <PracticeRecall
          show={show}
          expressions={episode.expressions.filter(({ id }) => selection?.includes(id) ?? true)}
          onBackToList={() => setMode("learn")}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  session: { flex: 1 },
  modes: { flexDirection: "row", padding: 4, marginTop: 12, borderRadius: radius.full },
  mode: { flex: 1, marginBottom: 0, paddingHorizontal: spacing.sm },
});
