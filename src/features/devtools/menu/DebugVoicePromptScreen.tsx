/*
 * Fetches the latest voice session of the chosen mode and shows the prompt of its last turn. The
 * mode is the only local state: changing it changes the argument of useLatestVoiceSession, whose
 * answer decides between spinner, error, empty card and PromptTurn.
 */
import { useState } from "react";
import { StyleSheet } from "react-native";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import type { VoiceMode } from "./api";
import { PromptTurn } from "./PromptTurn";
import { useLatestVoiceSession } from "./queries";
import { Segmented } from "./Segmented";

const MODES: { value: VoiceMode; label: string }[] = [
  { value: "practice", label: "对话 SSE" },
  { value: "realtime", label: "实时 Chat" },
];

/** What the tutor was told before its last answer. */
export function DebugVoicePromptScreen() {
  const [mode, setMode] = useState<VoiceMode>("practice");
  const { session, isLoading, errorText, reload } = useLatestVoiceSession(mode);
  // at(-1) gives undefined for an empty list, and a missing session or llmDebug ends the chain
  // early, so all three cases come out as "no turn".
  const turn = session?.llmDebug?.sessionChatTurns.at(-1);

  // The large spinner is for a load with nothing to show yet. During a reload the earlier turn
  // stays and only the button shows progress. The empty card waits until there is neither a turn,
  // a load nor an error.
  return (
    <Screen scroll column contentStyle={styles.page}>
      <Segmented
        options={MODES}
        value={mode}
        onChange={setMode}
        look={{ track: "border", fill: "surface", ink: "textPrimary" }}
      />
      {isLoading && !session ? <Spinner /> : null}
      {errorText ? <Text color="danger">{errorText}</Text> : null}
      {turn || isLoading || errorText ? null : (
        <AppCard>
          <Text color="textSecondary" align="center">
            该模式下暂无会话数据
          </Text>
        </AppCard>
      )}
      {turn ? <PromptTurn sessionId={session?.sessionId ?? ""} turn={turn.turn} prompt={turn.debug} /> : null}
      <AppButton variant="secondary" title="刷新" loading={isLoading} onPress={reload} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingTop: spacing.md, paddingBottom: spacing.xl },
});
