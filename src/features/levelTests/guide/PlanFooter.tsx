/*
 * Holds the buttons that leave the plan step: back to the level, confirm with the course, or
 * confirm without it. Both confirmations go through guide.confirmPlan and differ only in the
 * withCourse option. All three are held while the guide is busy, so a second press cannot start
 * another one.
 */
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { PageContainer } from "@/ui/PageContainer";
import { isCourseReady } from "./planChoice";
import type { Guide } from "./useGuide";

/** The ways on from the plan, always in sight. */
export function PlanFooter({ guide }: { guide: Guide }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // The larger of this inset and spacing.md becomes the bottom padding, so an inset of 0 still
  // leaves a gap and a large one is not added on top of it.
  const { bottom } = useSafeAreaInsets();
  // Confirming with the course needs canConfirm, a choice and a course that isCourseReady accepts.
  // The way without it needs canConfirm alone, so it stays open while the course is incomplete.
  const { isBusy, canConfirm, choice } = guide;
  return (
    <View
      style={[
        styles.footer,
        {
          paddingBottom: Math.max(bottom, spacing.md),
          backgroundColor: colors.surface,
          borderTopColor: colors.border,
        },
      ]}
    >
      <PageContainer inset maxWidth={LAYOUT_MAX_WIDTHS.sheetNarrow}>
        <View style={styles.buttons}>
          <AppButton
            title={t("guide_back")}
            variant="secondary"
            disabled={isBusy}
            onPress={() => guide.setStep("level")}
          />
          <AppButton
            title={t(isBusy ? "guide_confirming" : "guide_confirm")}
            loading={isBusy}
            disabled={!canConfirm || !choice || !isCourseReady(choice)}
            onPress={() => guide.confirmPlan()}
            style={styles.confirm}
          />
        </View>
        <AppButton
          title={t("voice_coach_onboarding_continue")}
          variant="ghost"
          loading={isBusy}
          disabled={!canConfirm}
          onPress={() => guide.confirmPlan({ withCourse: false })}
          containerStyle={styles.without}
        />
      </PageContainer>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth },
  buttons: { flexDirection: "row", gap: 12 },
  confirm: { flex: 1 },
  // Also while it is busy: so close below the others, a grey one would grow together with them.
  without: { minHeight: 44, backgroundColor: "transparent" },
});
