/*
 * Closes the guide by listing what the confirmation achieved and offering ways onward. `outcomes`
 * turns the server's result into lines of text, which `DoneStep` fades in one after another under
 * the coach's picture. The buttons below lead to the tests, to reading, into a session with the
 * chosen coach, or home through the caller.
 */
import { type NavigationProp, useNavigation } from "@react-navigation/native";
import MessageCircle from "lucide-react-native/icons/message-circle";
import Phone from "lucide-react-native/icons/phone";
import { StyleSheet, View } from "react-native";
import type { GuideConfirmResult } from "@/features/levelTests/assessment/guideTypes";
import { channelToMode, useVoiceChannelPref } from "@/features/tutors/channelPreference";
import { useVoiceEntry } from "@/features/tutors/useVoiceEntry";
import type { Translator } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { RoundMark } from "@/ui/controls/RoundMark";
import { Text } from "@/ui/controls/Text";
import { FadeInView } from "@/ui/moving/FadeInView";
import type { Coach } from "./useCoach";
import { WavingCoach } from "./WavingCoach";

interface DoneStepProps {
  result: GuideConfirmResult;
  /**
   * Passed in beside `result`, which tells whether the goal was set but is not asked for the
   * number.
   */
  dailyGoal: number;
  coach: Coach;
  onGoHome: () => void;
}

/** What has been set up, and where to begin. */
export function DoneStep({ result, dailyGoal, coach, onGoHome }: DoneStepProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const navigation = useNavigation<NavigationProp<RootRoutes>>();
  const { channel } = useVoiceChannelPref();
  const { startVoice, isStarting } = useVoiceEntry({ navigation, personaKey: coach.key });
  // Only the wording of the main button follows this note; its icon and the mode it starts in
  // follow the learner's channel.
  const isChat = result.voicePlanNote === "chat_mode";
  const Way = channel === "call" ? Phone : MessageCircle;
  // One failed operation is enough to take the festive look away, even when the rest went through.
  const isWhole = result.failedOps.length === 0;

  // Without a waving picture the avatar stands in, drawn as a portrait. The lines below start 80
  // ms apart: the first after 200 ms, the second after 280, the third after 360.
  return (
    <View>
      <WavingCoach picture={coach.waving ?? coach.avatar} isPortrait={!coach.waving} isFestive={isWhole} />
      <AppCard style={styles.card}>
        <Text size="xl" weight="bold" align="center" accessibilityRole="header">
          {t("guide_done_title")}
        </Text>
        <View style={styles.rows}>
          {outcomes(result, dailyGoal, t).map(({ text, mark, color }, place) => (
            <FadeInView key={text} delay={200 + place * 80} duration={220} offsetY={6} style={styles.row}>
              {mark ? <RoundMark isChosen color={mark} /> : null}
              <Text color={color} lineFactor={1.45} style={styles.outcome}>
                {text}
              </Text>
            </FadeInView>
          ))}
        </View>
        <Text size="sm" color="textSecondary" lineFactor={1.5}>
          {t("guide_done_test_hint")}
        </Text>
        <View style={styles.buttons}>
          <View style={styles.pair}>
            <AppButton
              title={t("guide_done_go_test")}
              variant="secondary"
              onPress={() => navigation.navigate("AssessmentHub")}
              style={styles.half}
              textStyle={styles.small}
            />
            <AppButton
              title={t("guide_done_go_reading")}
              variant="secondary"
              onPress={() => navigation.navigate("DramaReading")}
              style={styles.half}
              textStyle={styles.small}
            />
          </View>
          <AppButton
            title={t(isChat ? "guide_done_go_chat" : "guide_done_go_voice")}
            leftIcon={<Way size={20} color={colors.textInverse} />}
            disabled={isStarting}
            onPress={() => startVoice(channelToMode(channel))}
            containerStyle={styles.main}
          />
          <AppButton title={t("guide_done_go_home")} variant="secondary" onPress={onGoHome} />
        </View>
      </AppCard>
    </View>
  );
}

interface Outcome {
  text: string;
  /** The colour of its check; without one it has none. */
  mark?: keyof ThemeColors;
  /**
   * Colour of the text itself; left out, `Text` gets no colour from here.
   */
  color?: keyof ThemeColors;
}

/**
 * Builds the lines in the order they are shown. Their texts also serve as React keys in
 * `DoneStep`, so two lines must not read the same.
 */
function outcomes(result: GuideConfirmResult, dailyGoal: number, t: Translator): Outcome[] {
  const { voicePlanNote: note, failedOps } = result;
  const done = "success";
  const quiet = "gray400";
  // Each entry is either a line or false. With the wordbook enabled, the note "skipped",
  // `failedOps` of ["a", "b"] and the other flags false, three remain: the wordbook with a green
  // check, the skipped course without a check, and a warning naming "a / b". The note holds one
  // value, so at most one of its three lines appears.
  const all: (Outcome | false)[] = [
    result.wordbookEnabled && { text: t("guide_done_wordbook"), mark: done },
    result.dailyGoalSet && { text: t("guide_done_daily", { n: dailyGoal }), mark: done },
    result.voicePlanCreated && { text: t("guide_done_voice"), mark: done },
    note === "existing_plan_kept" && { text: t("guide_done_voice_kept"), mark: quiet },
    note === "chat_mode" && { text: t("guide_done_voice_chat"), mark: quiet },
    note === "skipped" && { text: t("guide_course_skipped") },
    result.readingAdded && { text: t("guide_done_reading"), mark: done },
    failedOps.length > 0 && {
      text: t("guide_done_partial", { ops: failedOps.join(" / ") }),
      color: "warningText",
    },
  ];
  // Comparing with false drops the entries that do not apply and lets TypeScript infer that the
  // rest are outcomes; `filter(Boolean)` would leave false in the type.
  return all.filter((one) => one !== false);
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, paddingTop: 20 },
  rows: { gap: 12 },
  row: { flexDirection: "row", gap: 12 },
  outcome: { flex: 1, fontSize: 15 },
  buttons: { gap: 10 },
  pair: { flexDirection: "row", gap: spacing.sm },
  half: { flex: 1 },
  small: { fontSize: 15 },
  main: { minHeight: 56 },
});
