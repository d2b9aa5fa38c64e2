import { useNavigation } from "@react-navigation/native";
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import Search from "lucide-react-native/icons/search";
import X from "lucide-react-native/icons/x";
import { useEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { systemClock } from "@/platform/clock";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { TextInput, type TextInputHandle } from "@/ui/controls/TextInput";
import { PageContainer } from "@/ui/PageContainer";

interface SearchFieldProps {
  text: string;
  onEdit: (text: string) => void;
  onSubmit: () => void;
}

/** The screen has slid up by then. */
const FOCUS_AFTER = 260;

/** The way back, and one field for whatever somebody looks for. */
export function SearchField({ text, onEdit, onSubmit }: SearchFieldProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { isPhone, width } = useDeviceClass();
  const { fontScale } = useWindowSize();
  const styles = useThemedStyles(createStyles);
  const { goBack } = useNavigation();
  const field = useRef<TextInputHandle>(null);
  useEffect(() => systemClock.after(FOCUS_AFTER, () => field.current?.focus()), []);

  return (
    <View style={styles.header}>
      <PageContainer inset style={styles.line}>
        <IconTouchTarget accessibilityLabel={t("core_voice_back_label")} onPress={goBack} style={styles.back}>
          <ChevronLeft size={isPhone ? 24 : 28} color={colors.textPrimary} />
        </IconTouchTarget>
        <View style={styles.box}>
          <Search size={20} color={colors.accent} />
          {/* The placeholder is a long one. */}
          <TextInput
            ref={field}
            value={text}
            onChangeText={onEdit}
            onSubmitEditing={onSubmit}
            placeholder={t("search_placeholder")}
            accessibilityLabel={t("search_placeholder")}
            autoCapitalize="none"
            autoCorrect={false}
            spellCheck={false}
            returnKeyType="search"
            submitBehavior="submit"
            style={[
              styles.input,
              isPhone && !text && { fontSize: Math.min(15, width / 26 / fontScale), fontWeight: "400" },
            ]}
          />
          {text ? (
            <IconTouchTarget
              accessibilityLabel={t("search_history_clear")}
              onPress={() => {
                onEdit("");
                field.current?.focus();
              }}
              style={styles.clear}
            >
              <View style={styles.cross}>
                <X size={14} strokeWidth={3} color={colors.surface} />
              </View>
            </IconTouchTarget>
          ) : null}
        </View>
      </PageContainer>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    header: {
      paddingVertical: 12,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    line: { flexDirection: "row", alignItems: "center", gap: spacing.xs },
    back: { marginLeft: -12 },
    box: {
      flex: 1,
      minHeight: 48,
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      paddingLeft: 16,
      paddingRight: 4,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    input: { flex: 1, minWidth: 0, alignSelf: "stretch", fontSize: 17, fontWeight: "500" },
    clear: { marginVertical: -2 },
    cross: {
      width: 22,
      height: 22,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 11,
      backgroundColor: colors.gray400,
    },
  });
