/*
 * Draws two round toggles side by side, one for editing and one for the amount of detail. Both
 * modes belong to the owner: a press merely reports back, and the look follows when the new props
 * arrive. Editing shows by the colour of its icon, the detailed mode by a different icon.
 */
import LayoutList from "lucide-react-native/icons/layout-list";
import List from "lucide-react-native/icons/list";
import Pencil from "lucide-react-native/icons/pencil";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface WordbookHeaderButtonsProps {
  editMode: boolean;
  isDetailedMode: boolean;
  onToggleEdit: () => void;
  onToggleDetails: () => void;
}

export function WordbookHeaderButtons({
  editMode,
  isDetailedMode,
  onToggleEdit,
  onToggleDetails,
}: WordbookHeaderButtonsProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  const { isTabletUp } = useDeviceClass();
  // Only the icon grows on a tablet; the button around it stays 36 wide and high.
  const size = isTabletUp ? 22 : 18;
  // The icon stands for the view that a press leads to, so the plain list appears while details
  // are on.
  const Layout = isDetailedMode ? List : LayoutList;
  // The labels are the same in both states, so the selected flag is what tells a screen reader
  // whether a mode is on.
  return (
    <View style={styles.buttons}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("user_edit")}
        accessibilityState={{ selected: editMode }}
        hitSlop={8}
        onPress={onToggleEdit}
        style={dimsWhenPressed(styles.button)}
      >
        <Pencil size={size} color={editMode ? colors.accent : colors.textPrimary} />
      </AnalyticsPressable>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("core_wb_details")}
        accessibilityState={{ selected: isDetailedMode }}
        hitSlop={8}
        onPress={onToggleDetails}
        style={dimsWhenPressed(styles.button)}
      >
        <Layout size={size} color={colors.textPrimary} />
      </AnalyticsPressable>
    </View>
  );
}

/**
 * The radius of 18 is half the side of 36, which makes the buttons circles.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    buttons: { flexDirection: "row", gap: 8, marginRight: 10 },
    button: {
      width: 36,
      height: 36,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 18,
      backgroundColor: colors.controlFill,
    },
  });
