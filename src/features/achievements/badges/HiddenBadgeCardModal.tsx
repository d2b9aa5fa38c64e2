import { BlurView } from "expo-blur";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { Bracketed } from "@/features/achievements/Bracketed";
import type { BadgeLine } from "@/features/progress/badges";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { DialogCard, DialogText } from "@/ui/sheets/DialogCard";
import { BadgeImage } from "./BadgeImage";
import { badgeImageSource, badgeName, buildBadgeUnlockCondition, resolveLocalizedText } from "./catalogue";

interface HiddenBadgeCardModalProps {
  visible: boolean;
  /** the whole zone, in the wall's order */
  lines: BadgeLine[];
  activeCode?: string;
  onChangeCode: (code: string) => void;
  onClose: () => void;
}

const isFound = ({ currentTier }: BadgeLine) => currentTier > 0;

/** A hidden badge that was found, and the way to the others. */
export function HiddenBadgeCardModal({
  visible,
  lines,
  activeCode,
  onChangeCode,
  onClose,
}: HiddenBadgeCardModalProps) {
  const { t, locale } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const [failedCode, setFailedCode] = useState<string>();
  // Every opening tries the picture anew.
  if (failedCode && failedCode !== activeCode) setFailedCode(undefined);
  const index = lines.findIndex(({ badgeCode }) => badgeCode === activeCode);
  const line = lines[index];
  if (!line) return null;

  const { badgeCode } = line;
  const name = badgeName(line, locale);
  const tagline = resolveLocalizedText(line.taglineI18n, locale);
  const condition = buildBadgeUnlockCondition(line.metric, line.currentTarget, locale);
  const show = (target: BadgeLine) => onChangeCode(target.badgeCode);

  return (
    <DialogCard
      visible={visible}
      title={name}
      onClose={onClose}
      closesOutside
      dim={0.35}
      behind={<BlurView intensity={35} tint="dark" style={StyleSheet.absoluteFill} />}
      style={styles.card}
    >
      <DialogText contentContainerStyle={styles.texts}>
        <BadgeImage
          source={badgeImageSource(line.imageUrl, failedCode === badgeCode)}
          badgeKey={`${badgeCode}-hidden-card`}
          contentFit="contain"
          onError={() => setFailedCode(badgeCode)}
          style={styles.picture}
        />
        <Text size="lg" weight="bold" align="center" accessibilityRole="header">
          {name}
        </Text>
        {tagline ? <Bracketed words={tagline} style={styles.tagline} /> : null}
        {condition ? (
          <View style={styles.condition}>
            <Text size="xxs" color="textTertiary">
              {t("user_badge_unlock_condition")}
            </Text>
            <Text size="sm" weight="semibold" align="center">
              {condition}
            </Text>
          </View>
        ) : null}
      </DialogText>
      <View style={styles.pager}>
        <Arrow sign="‹" target={lines.slice(0, index).findLast(isFound)} onShow={show} />
        <Text size="xs" color="textSecondary">
          {`${index + 1} / ${lines.length}`}
        </Text>
        <Arrow sign="›" target={lines.slice(index + 1).find(isFound)} onShow={show} />
      </View>
      <View style={styles.corner}>
        <View style={styles.ribbon}>
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.8}
            allowFontScaling={false}
            style={styles.ribbonText}
          >
            {t("user_badge_hidden_ribbon")}
          </Text>
        </View>
      </View>
      <CloseButton
        label={t("user_close_badge_details")}
        size={30}
        iconSize={16}
        onPress={onClose}
        style={styles.close}
      />
    </DialogCard>
  );
}

interface ArrowProps {
  sign: "‹" | "›";
  target?: BadgeLine;
  onShow: (target: BadgeLine) => void;
}

/** Without a target it keeps its place. */
function Arrow({ sign, target, onShow }: ArrowProps) {
  const { locale } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={target && badgeName(target, locale)}
      aria-hidden={!target}
      disabled={!target}
      hitSlop={10}
      onPress={() => target && onShow(target)}
      style={dimsWhenPressed([styles.arrow, !target && { opacity: 0 }])}
    >
      <ControlText style={styles.arrowSign}>{sign}</ControlText>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      paddingHorizontal: spacing.lg,
      paddingTop: 36,
      paddingBottom: spacing.md,
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: 18,
      overflow: "hidden",
      borderColor: colors.border,
    },
    texts: { alignItems: "center", gap: spacing.sm },
    picture: { width: 176, height: 176, marginBottom: spacing.xs },
    tagline: {
      maxWidth: 264,
      fontSize: typography.fontSize.sm,
      lineHeight: 21,
      textAlign: "center",
      color: colors.textSecondary,
    },
    condition: {
      alignSelf: "stretch",
      alignItems: "center",
      gap: 4,
      marginTop: spacing.sm,
      paddingTop: 12,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    pager: {
      alignSelf: "stretch",
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "space-between",
      marginTop: spacing.sm,
      paddingTop: spacing.sm,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    arrow: { width: 28, height: 28, alignItems: "center", justifyContent: "center" },
    arrowSign: { fontSize: 22, color: colors.textSecondary },
    corner: {
      position: "absolute",
      top: 0,
      left: 0,
      width: 104,
      height: 104,
      overflow: "hidden",
      pointerEvents: "none",
    },
    ribbon: {
      position: "absolute",
      top: 20,
      left: -38,
      width: 150,
      alignItems: "center",
      paddingVertical: 4,
      backgroundColor: "#0EA5E9",
      transform: [{ rotate: "-45deg" }],
    },
    ribbonText: { fontSize: 11, fontWeight: "800", letterSpacing: 0.6, color: "#F0F9FF" },
    close: {
      position: "absolute",
      top: 12,
      right: 12,
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: radius.sm,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
  });
