/*
 * Lays out the row of buttons at the top of a practice chat: back on the left; plan, history and
 * learning profile on the right. Going back is left to the caller through onBack, while history
 * and profile navigate from here and hand the persona key on to their screens. The device class
 * sets the sizes, and on anything but a phone the row is also limited in width and centred.
 */
import { useNavigation } from "@react-navigation/native";
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import History from "lucide-react-native/icons/history";
import Settings from "lucide-react-native/icons/settings";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { dismissKeyboard } from "@/platform/touch/keyboard";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { PlanIndicatorButton } from "./PlanIndicatorButton";

interface PracticeHeaderProps {
  personaKey: string;
  onBack: () => void;
}

export function PracticeHeader({ personaKey, onBack }: PracticeHeaderProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { isPhone } = useDeviceClass();
  const navigation = useNavigation();
  const icon = { size: isPhone ? 24 : 28, color: colors.textPrimary, strokeWidth: 2 };
  // Grows in step with the icon: 44 around 24 on a phone and 48 around 28 elsewhere both leave 20
  // to spare.
  const button = isPhone ? 44 : 48;
  return (
    <View style={[styles.row, !isPhone && styles.wide]}>
      <IconTouchTarget size={button} accessibilityLabel={t("core_voice_back_label")} onPress={onBack}>
        <ChevronLeft {...icon} />
      </IconTouchTarget>
      <View style={styles.gap} />
      <PlanIndicatorButton personaKey={personaKey} size={isPhone ? 34 : 42} iconSize={isPhone ? 18 : 22} />
      <IconTouchTarget
        size={button}
        accessibilityLabel={t("voice_history_page_title")}
        onPress={() => navigation.navigate("VoiceHistory", { personaKey })}
      >
        <History {...icon} />
      </IconTouchTarget>
      <IconTouchTarget
        size={button}
        accessibilityLabel={t("voice_profile_title")}
        onPress={() => {
          // Comes before the navigation, so that the keyboard of the chat's text field is not
          // still up when the other screen opens.
          dismissKeyboard();
          navigation.navigate("VoiceLearningProfile", { personaKey });
        }}
      >
        <Settings {...icon} />
      </IconTouchTarget>
    </View>
  );
}

/**
 * The zIndex keeps the buttons above what shares their parent, such as the tutor in PracticeHero.
 * The gap takes all free width and so pushes what follows it to the right edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", paddingHorizontal: spacing.sm, zIndex: 1 },
  wide: { width: "100%", maxWidth: LAYOUT_MAX_WIDTHS.voiceChat + 32, alignSelf: "center" },
  gap: { flex: 1 },
});
