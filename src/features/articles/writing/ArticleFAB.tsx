import { useFocusEffect } from "@react-navigation/native";
import Plus from "lucide-react-native/icons/plus";
import { useCallback, useEffect, useRef, useState } from "react";
import { Animated, StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { shadows, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { BubbleSpinner } from "@/ui/drawings/BubbleSpinner";
import { spring, useAnimatedValue } from "@/ui/motion";
import { usePresence } from "@/ui/usePresence";
import { CreateMenu } from "./CreateMenu";
import type { PendingGeneration } from "./pendingGeneration";
import type { CreateActions } from "./useArticleCreation";

interface ArticleFABProps extends CreateActions {
  /** What is being written now. */
  pendingKey: PendingGeneration;
}

const SIZE = 56;
const MARGIN = spacing.lg;
/** What a list leaves free at its end, so that its last card can be reached. */
export const FAB_CLEARANCE = SIZE + MARGIN + spacing.md;

/** The round button that unfolds the ways to an article of one's own. */
export function ArticleFAB({ pendingKey, onAIGenerate, onMyWordsGenerate, onPasteArticle }: ArticleFABProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [expanded, setExpanded] = useState(false);
  const leavesAtOnce = useRef(false);
  const progress = useAnimatedValue(0);
  const hasMenu = usePresence(expanded, (opening) => {
    const atOnce = !opening && leavesAtOnce.current;
    leavesAtOnce.current = false;
    if (!atOnce) return spring(progress, { toValue: opening ? 1 : 0, friction: 7, tension: 65 });
    progress.setValue(0);
    return null;
  });

  useEffect(() => {
    if (pendingKey === null) setExpanded(false);
  }, [pendingKey]);

  useFocusEffect(
    // Whoever comes back finds the menu closed; nobody is there to see it close.
    useCallback(
      () => () => {
        leavesAtOnce.current = true;
        setExpanded(false);
      },
      [],
    ),
  );

  const closeThen = (act: () => void) => () => {
    setExpanded(false);
    act();
  };
  const rotate = progress.interpolate({ inputRange: [0, 1], outputRange: ["0deg", "45deg"] });

  return (
    <>
      {hasMenu ? (
        <CreateMenu
          progress={progress}
          expanded={expanded}
          pendingKey={pendingKey}
          onClose={() => setExpanded(false)}
          onChoose={{
            // It stays open until the editor lies over it.
            ai: onAIGenerate,
            words: closeThen(onMyWordsGenerate),
            paste: closeThen(onPasteArticle),
          }}
        />
      ) : null}
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("home_start_immersive_reading")}
        accessibilityState={{ expanded, busy: pendingKey !== null }}
        onPress={() => setExpanded(!expanded)}
        style={dimsWhenPressed(styles.button, 0.85)}
      >
        {pendingKey && !expanded ? (
          <BubbleSpinner size={20} color={colors.onAccent} />
        ) : (
          <Animated.View style={{ transform: [{ rotate }] }}>
            <Plus size={24} strokeWidth={2.5} color={colors.onAccent} />
          </Animated.View>
        )}
      </AnalyticsPressable>
    </>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    button: {
      position: "absolute",
      right: MARGIN,
      bottom: MARGIN,
      width: SIZE,
      height: SIZE,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: SIZE / 2,
      backgroundColor: colors.accent,
      ...shadows.lg,
    },
  });
