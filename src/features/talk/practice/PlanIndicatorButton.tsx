/*
 * Puts a round button in the header that opens the learning plan of one tutor. It reads the plan's
 * state by personaKey and passes the same key on to the plan screen, so both speak of the same
 * tutor.
 */
import { useNavigation } from "@react-navigation/native";
import Calendar from "lucide-react-native/icons/calendar";
import CircleCheck from "lucide-react-native/icons/circle-check";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { usePlanIndicator } from "@/features/tutors/planStore";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { hitSlopForSize } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface PlanIndicatorButtonProps {
  personaKey?: string;
  /**
   * Sets width, height and, halved, the corner radius: 34 gives a radius of 17, a circle. The hit
   * slop is worked out from it too.
   */
  size?: number;
  iconSize?: number;
}

/** For the header of a conversation: opens the tutor's plan while there is one. */
export function PlanIndicatorButton({ personaKey, size = 34, iconSize = 18 }: PlanIndicatorButtonProps) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  const navigation = useNavigation();
  const { status: plan, loading } = usePlanIndicator(personaKey);
  // A missing plan has an undefined status, which matches neither value, so it hides the button
  // like any other status. Past this line plan is known to exist.
  if (loading || (plan?.status !== "active" && plan?.status !== "completed")) return null;

  const Icon = plan.status === "completed" ? CircleCheck : Calendar;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={t("voice_plan_open")}
      hitSlop={hitSlopForSize(size)}
      onPress={() => navigation.navigate("LearningPlan", { personaKey })}
      style={dimsWhenPressed({
        width: size,
        height: size,
        alignItems: "center",
        justifyContent: "center",
        borderRadius: size / 2,
        backgroundColor: colors.accentSubtle,
      })}
    >
      <Icon size={iconSize} strokeWidth={2} color={colors.accentDark} />
    </AnalyticsPressable>
  );
}
