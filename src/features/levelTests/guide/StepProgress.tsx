/*
 * Shows the step number as text and as a row of bars, hidden from assistive technology because the
 * text says the same. Each bar animates its own width when the current step moves.
 */
import { useEffect } from "react";
import { Animated, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { layoutTiming, useAnimatedValue } from "@/ui/motion";

/**
 * Sets both the number of bars and the total in the text, so the two cannot drift apart.
 */
const STEPS = [1, 2, 3];

/** Where the learner is in the guide. */
export function StepProgress({ step }: { step: number }) {
  const { t } = useMobileCoreI18n();
  return (
    <View style={{ gap: 10 }}>
      <Text size="sm" weight="bold" color="accentDark">
        {t("guide_step_indicator", { step, total: STEPS.length })}
      </Text>
      <View aria-hidden style={{ flexDirection: "row", gap: 6 }}>
        {STEPS.map((one) => (
          <Bar key={one} isReached={one <= step} isPresent={one === step} />
        ))}
      </View>
    </View>
  );
}

/**
 * At step 2 the first two bars are accented, the third is grey, and only the second is wide.
 */
function Bar({ isReached, isPresent }: { isReached: boolean; isPresent: boolean }) {
  const { colors } = useTheme();
  // Starts at its target width, so nothing moves when the bar first appears.
  const width = useAnimatedValue(isPresent ? 36 : 20);
  useEffect(() => {
    const motion = layoutTiming(width, { toValue: isPresent ? 36 : 20, duration: 180 });
    motion.start();
    return () => motion.stop();
  }, [width, isPresent]);
  const backgroundColor = isReached ? colors.accent : colors.gray300;
  return <Animated.View style={{ width, height: 6, borderRadius: radius.full, backgroundColor }} />;
}
