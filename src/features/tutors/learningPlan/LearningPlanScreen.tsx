/*
 * Shows a tutor's learning plan in a bottom sheet, as a card followed by a row for each lesson.
 * useShownPlan supplies the plan and the state of its loading, and the screen picks one of four
 * views from them: spinner, plan, error with retry, or empty. PlanView keeps one lesson open at a
 * time and works out how the path between the lessons is drawn.
 */
import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { PageContainer } from "@/ui/PageContainer";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { SheetScroll } from "@/ui/sheets/SheetScroll";
import { LessonRow } from "./LessonRow";
import { PlanCard } from "./PlanCard";
import { defaultLesson, hasBegun, type ShownPlan, useShownPlan } from "./shownPlan";

/** The tutor's plan, over whatever is open. */
export function LearningPlanScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "LearningPlan">>();
  const { goBack } = useNavigation();
  const { t } = useMobileCoreI18n();
  // Closing takes two steps: onClose only hides the sheet, and goBack follows when the sheet
  // reports that it is dismissed. Going back at once would remove the screen together with a sheet
  // that is still closing.
  const [isVisible, setIsVisible] = useState(true);
  // The order of the checks below matters: a plan that is there is shown even if hasFailed is set,
  // and the empty state appears only after a load that did not fail.
  const { plan, isLoading, hasFailed, retry } = useShownPlan(params?.personaKey);

  return (
    <View style={styles.filling}>
      <BottomSheet
        renderAsView
        visible={isVisible}
        onClose={() => setIsVisible(false)}
        onDismiss={goBack}
        backdropOpacity={0.45}
        title={t("voice_plan_open")}
      >
        {isLoading ? (
          <View style={styles.waiting}>
            <Spinner size="large" />
          </View>
        ) : plan ? (
          <PlanView plan={plan} personaKey={params?.personaKey} />
        ) : hasFailed ? (
          <View style={styles.message}>
            <ErrorState
              title={t("core_app_error_title")}
              description={t("core_operation_failed_retry")}
              retryLabel={t("core_retry")}
              onRetry={retry}
            />
          </View>
        ) : (
          <View style={styles.message}>
            <EmptyState icon={SearchingOrvo} title={t("core_voice_no_active_plan")} />
          </View>
        )}
      </BottomSheet>
    </View>
  );
}

/**
 * Defined outside the screen so that it stays the same component from render to render and is not
 * mounted anew each time.
 */
const SearchingOrvo = () => <OrvoPicture name="search" size={148} />;

function PlanView({ plan, personaKey }: { plan: ShownPlan; personaKey?: string }) {
  const [chosen, setChosen] = useState<number>();
  // This is a sortOrder, not an index. Until the learner chooses, the plan's default lesson is
  // open; ?? lets a chosen 0 count.
  const open = chosen ?? defaultLesson(plan);
  // An index, or -1 when no lesson has begun, and then the whole path lies ahead. With four
  // lessons and reached at 2, the stretches between them are gone, gone, ahead. Each stretch is
  // drawn half by the row above and half by the row below, so after uses < where before uses <= to
  // make both halves agree.
  const reached = plan.lessons.findLastIndex(hasBegun);
  return (
    <SheetScroll showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <PageContainer>
        <PlanCard plan={plan} personaKey={personaKey} />
        {plan.lessons.map((lesson, index) => (
          <LessonRow
            key={lesson.sortOrder}
            lesson={lesson}
            generating={plan.isGenerating}
            expanded={lesson.sortOrder === open}
            onToggle={() => setChosen(lesson.sortOrder === open ? undefined : lesson.sortOrder)}
            way={{
              before: index === 0 ? "none" : index <= reached ? "gone" : "ahead",
              after: index === plan.lessons.length - 1 ? "none" : index < reached ? "gone" : "ahead",
            }}
          />
        ))}
      </PageContainer>
    </SheetScroll>
  );
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  waiting: { minHeight: 260, alignItems: "center", justifyContent: "center" },
  message: { minHeight: 320 },
  page: { paddingHorizontal: spacing.md },
});
