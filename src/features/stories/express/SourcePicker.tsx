/*
 * Offers the sources a new text can be made from, as a grid of cards, and opens the "ExpressNew"
 * screen with the chosen one. Each source is turned into an icon, a picture and text keys by
 * `sourceLook`; the keys are translated here, so SourceCard gets finished words and knows nothing
 * of sources or navigation.
 */
import { useNavigation } from "@react-navigation/native";
import { Image } from "expo-image";
import type { LucideIcon } from "lucide-react-native";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { EXPRESS_SOURCES, type ExpressSource } from "./api";
import { Badge } from "./Badge";
import { sourceLook } from "./sources";

/** The ways to a new text, two in a line. */
export function SourcePicker() {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  // Used for both lines of the grid. The first takes sources 1 and 2, the second all from the
  // third on, so a fifth source would put three cards there.
  const card = (source: ExpressSource) => {
    const { icon, label, description, picture } = sourceLook(source);
    return (
      <SourceCard
        key={source}
        icon={icon}
        picture={picture}
        label={t(label)}
        description={t(description)}
        enabled
        comingSoonLabel={t("express_coming_soon")}
        onPress={() => navigate("ExpressNew", { source })}
      />
    );
  };
  return (
    <View style={{ gap: CARD_GAP }}>
      <View style={pair}>{EXPRESS_SOURCES.slice(0, 2).map(card)}</View>
      <View style={pair}>{EXPRESS_SOURCES.slice(2).map(card)}</View>
    </View>
  );
}

interface SourceCardProps {
  icon: LucideIcon;
  /** Only decorates. */
  picture: number;
  /**
   * Also the card's name for screen readers, which is why the description is not part of it.
   */
  label: string;
  description: string;
  /**
   * Decides more than the press: without it the card turns grey and a badge takes the picture's
   * place.
   */
  enabled: boolean;
  /**
   * Shown in the badge, and given to screen readers as the hint, while the card is disabled.
   */
  comingSoonLabel: string;
  onPress: () => void;
}

function SourceCard(props: SourceCardProps) {
  const { icon: Icon, picture, label, description, enabled, comingSoonLabel, onPress } = props;
  const { colors } = useTheme();
  const { isPhone } = useDeviceClass();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityHint={enabled ? undefined : comingSoonLabel}
      accessibilityState={{ disabled: !enabled }}
      disabled={!enabled}
      hitSlop={4}
      onPress={onPress}
      style={dimsWhenPressed(styles.card, 0.85)}
    >
      <View style={styles.top}>
        <View style={[styles.tile, !enabled && { backgroundColor: colors.gray100 }]}>
          <Icon size={22} color={enabled ? colors.accent : colors.textTertiary} />
        </View>
        {enabled ? (
          <Image
            source={picture}
            accessible={false}
            aria-hidden
            contentFit="contain"
            style={[styles.picture, !isPhone && styles.largePicture]}
          />
        ) : (
          <Badge variant="neutral" text={comingSoonLabel} />
        )}
      </View>
      <Text weight="semibold" color={enabled ? "textPrimary" : "textTertiary"}>
        {label}
      </Text>
      <Text
        size="xs"
        color={enabled ? "gray500" : "textTertiary"}
        lineFactor={1.4}
        numberOfLines={2}
        style={styles.description}
      >
        {description}
      </Text>
    </AnalyticsPressable>
  );
}

/**
 * One gap for both directions, between the lines and between the cards of a line, keeps the grid
 * even.
 */
const CARD_GAP = 12;
/**
 * `as const` keeps "row" a literal type; as a plain string it would not fit `flexDirection`.
 */
const pair = { flexDirection: "row", gap: CARD_GAP } as const;

/**
 * Cards share a line equally through `flex: 1`. The picture's negative margins let it reach beyond
 * its place: it is 54 high but counts as 54 - 6 - 12 = 36, just like the tile, so it does not push
 * the label down. The large one keeps these two margins and counts as 62 - 18 = 44, which makes
 * the top 8 higher.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      flex: 1,
      minHeight: 124,
      padding: 14,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    top: {
      flexDirection: "row",
      justifyContent: "space-between",
      alignItems: "flex-start",
      marginBottom: spacing.sm + 4,
    },
    tile: {
      width: 36,
      height: 36,
      borderRadius: 10,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.accentSubtle,
    },
    picture: {
      width: 74,
      height: 54,
      marginTop: -6,
      marginRight: -4,
      marginBottom: -12,
      pointerEvents: "none",
    },
    largePicture: { width: 84, height: 62, marginRight: 0 },
    description: { marginTop: 4 },
  });
