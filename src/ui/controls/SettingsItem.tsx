import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { ControlText } from "./ControlText";
import { dimsWhenPressed } from "./dimsWhenPressed";
import { Text } from "./Text";

interface SettingsItemProps {
  title: string;
  titleStyle?: StyleProp<TextStyle>;
  description?: string;
  /** A switch, a value, a dropdown, a button. */
  rightElement?: ReactNode;
  /** Below the row. */
  footer?: ReactNode;
  /** Makes the whole item one button. */
  onPress?: () => void;
  /** A line above the item. */
  showDivider?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function SettingsItem({
  title,
  titleStyle,
  description,
  rightElement,
  footer,
  onPress,
  showDivider = false,
  style,
}: SettingsItemProps) {
  const styles = useThemedStyles(createStyles);
  const look = [styles.item, showDivider && styles.divider, style];
  const content = (
    <>
      <View style={styles.row}>
        <View style={styles.texts}>
          <ControlText style={[styles.title, titleStyle]}>{title}</ControlText>
          {description ? <Text style={styles.description}>{description}</Text> : null}
        </View>
        {rightElement}
      </View>
      {footer ? <View style={styles.footer}>{footer}</View> : null}
    </>
  );

  return onPress ? (
    <AnalyticsPressable accessibilityRole="button" onPress={onPress} style={dimsWhenPressed(look)}>
      {content}
    </AnalyticsPressable>
  ) : (
    <View style={look}>{content}</View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    item: { paddingVertical: spacing.sm + 4 },
    divider: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    // Where there is too little room for a word, the element at the right goes below the texts.
    row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", rowGap: spacing.sm },
    texts: { flex: 1, minWidth: 100, marginRight: spacing.md },
    title: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
    },
    description: {
      marginTop: 2,
      fontSize: typography.fontSize.sm,
      lineHeight: 18,
      color: colors.textSecondary,
    },
    footer: { marginTop: 12 },
  });
