import { BlurView } from "expo-blur";
import type { LucideIcon } from "lucide-react-native";
import ClipboardPaste from "lucide-react-native/icons/clipboard-paste";
import Dices from "lucide-react-native/icons/dices";
import Shapes from "lucide-react-native/icons/shapes";
import { Animated, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { UiClickTarget } from "@/analytics/events";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { BubbleSpinner } from "@/ui/drawings/BubbleSpinner";
import type { PendingGeneration } from "./pendingGeneration";

/** It fades by itself: inside a view that is not opaque yet there is nothing to blur. */
const AnimatedBlur = Animated.createAnimatedComponent(BlurView);

interface CreateWay {
  key: "ai" | "words" | "paste";
  target: UiClickTarget;
  icon: LucideIcon;
  label: MessageKey;
}

const WAYS: CreateWay[] = [
  { key: "ai", target: "article_create_random", icon: Dices, label: "home_surprise_me" },
  { key: "words", target: "article_create_words", icon: Shapes, label: "home_create_pick_words" },
  { key: "paste", target: "article_create_paste", icon: ClipboardPaste, label: "core_paste_article" },
];

interface CreateMenuProps {
  /** From 0, closed, to 1, open. */
  progress: Animated.Value;
  expanded: boolean;
  pendingKey: PendingGeneration;
  onClose: () => void;
  onChoose: Record<CreateWay["key"], () => void>;
}

export function CreateMenu({ progress, expanded, pendingKey, onClose, onChoose }: CreateMenuProps) {
  const { t } = useMobileCoreI18n();
  const { isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View
      aria-hidden={!expanded}
      style={[StyleSheet.absoluteFill, { pointerEvents: expanded ? "auto" : "none" }]}
    >
      <AnimatedBlur
        intensity={28}
        tint={isDark ? "dark" : "light"}
        style={[styles.behind, { opacity: progress }]}
      />
      <Animated.View
        style={[
          styles.behind,
          styles.scrim,
          { opacity: progress.interpolate({ inputRange: [0, 1], outputRange: [0, 0.32] }) },
        ]}
      />
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("core_close")}
        onPress={onClose}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.column}>
        <Animated.View style={[styles.heading, { opacity: progress }]}>
          <Text size="lg" weight="bold">
            {t("home_start_immersive_reading")}
          </Text>
        </Animated.View>
        {WAYS.map((way, place) => (
          <Animated.View key={way.key} style={entrance(progress, place)}>
            <CreateAction way={way} pendingKey={pendingKey} visible={expanded} onPress={onChoose[way.key]} />
          </Animated.View>
        ))}
      </View>
    </View>
  );
}

/** The actions rise into their places one after the other, the lowest first. */
function entrance(progress: Animated.Value, place: number) {
  const start = (WAYS.length - 1 - place) * 0.08;
  const from = (outputRange: number[]) =>
    progress.interpolate({
      inputRange: [start, Math.min(start + 0.6, 1)],
      outputRange,
      extrapolate: "clamp",
    });
  return {
    opacity: from([0, 1]),
    transform: [{ translateY: from([16, 0]) }, { scale: from([0.9, 1]) }],
  };
}

interface CreateActionProps {
  way: CreateWay;
  pendingKey: PendingGeneration;
  visible: boolean;
  onPress: () => void;
}

function CreateAction({ way, pendingKey, visible, onPress }: CreateActionProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { key, target, icon: Icon, label } = way;
  const busy = key === pendingKey;
  const disabled = pendingKey !== null && key !== "paste";
  const isGrey = disabled && !busy;
  return (
    <AnalyticsPressable
      analyticsTarget={target}
      analyticsVisible={visible}
      accessibilityRole="button"
      accessibilityState={{ disabled, busy }}
      disabled={disabled}
      onPress={onPress}
      style={dimsWhenPressed([styles.action, disabled && styles.disabled])}
    >
      <View style={[styles.disc, isGrey && styles.greyDisc]}>
        {busy ? (
          <BubbleSpinner size={14} color={colors.accent} />
        ) : (
          <Icon size={18} color={isGrey ? colors.textTertiary : colors.accent} />
        )}
      </View>
      <ControlText style={[styles.label, isGrey && styles.greyLabel]}>
        {t(busy ? "home_generating" : label)}
      </ControlText>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    behind: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
    scrim: { backgroundColor: colors.background },
    column: {
      position: "absolute",
      left: spacing.lg,
      right: spacing.lg,
      bottom: 96,
      alignItems: "flex-end",
      gap: 12,
      pointerEvents: "box-none",
    },
    heading: { pointerEvents: "none" },
    action: {
      height: 48,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingLeft: spacing.sm,
      paddingRight: 20,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
      ...shadows.md,
    },
    disabled: { opacity: 0.55 },
    disc: {
      width: 32,
      height: 32,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 16,
      backgroundColor: colors.accentSubtle,
    },
    greyDisc: { backgroundColor: colors.gray100 },
    label: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
    },
    greyLabel: { color: colors.textTertiary },
  });
