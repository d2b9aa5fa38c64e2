/*
 * Draws the row of reading aids: a legend for new words, a choice of lexicon, and switches for
 * definitions and translations. It keeps no state; the controls show what the props say and report
 * the wanted value through their callbacks. Parts with nothing to offer are left out, and the
 * tools stay at the right end either way.
 */
import BookOpen from "lucide-react-native/icons/book-open";
import Languages from "lucide-react-native/icons/languages";
import type { ComponentType } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { ReadingLexicon } from "./api";
import { LexiconDropdown } from "./LexiconDropdown";

interface ReaderToolbarProps {
  hasNewWords: boolean;
  lexicons: ReadingLexicon[];
  lexicon: string;
  onLexicon: (code: string) => void;
  showsDefinitions: boolean;
  /**
   * Gets the wanted state, the opposite of the one shown, so the caller can set it as it comes.
   */
  onDefinitions: (isOn: boolean) => void;
  showsTranslations: boolean;
  /** Without it there is nothing to switch. */
  onTranslations?: (isOn: boolean) => void;
}

export function ReaderToolbar(props: ReaderToolbarProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { lexicons, lexicon, onLexicon, showsDefinitions, showsTranslations } = props;
  // The dropdown needs at least two lexicons, as one leaves no choice. When `onTranslations` is
  // missing, its switch is not drawn and `showsTranslations` has no effect.
  return (
    <View style={styles.bar}>
      {props.hasNewWords ? (
        <View style={styles.legend}>
          <Text size="xs" weight="semibold" color="wordHighlightText">
            {t("drama_legend_new")}
          </Text>
        </View>
      ) : null}
      <View style={styles.tools}>
        {lexicons.length > 1 ? (
          <View style={styles.lexicon}>
            <LexiconDropdown
              lexicons={lexicons}
              lexicon={lexicon}
              onSelect={onLexicon}
              style={styles.trigger}
            />
          </View>
        ) : null}
        <Toggle
          icon={BookOpen}
          label={t("drama_defs_toggle")}
          isOn={showsDefinitions}
          onToggle={props.onDefinitions}
        />
        {props.onTranslations && (
          <Toggle
            icon={Languages}
            label={t("drama_translation_toggle")}
            isOn={showsTranslations}
            onToggle={props.onTranslations}
          />
        )}
      </View>
    </View>
  );
}

interface ToggleProps {
  /**
   * The component itself, not an element, so that `Toggle` can set the colour by its state.
   */
  icon: ComponentType<{ size: number; color: string }>;
  label: string;
  isOn: boolean;
  onToggle: (isOn: boolean) => void;
}

/**
 * Announced as a switch: `checked` carries the state, so the label can stay the same whether it is
 * on or off.
 */
function Toggle({ icon: Icon, label, isOn, onToggle }: ToggleProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // `left` and `right` must follow the spread to win over its values. Neighbouring toggles stand 8
  // apart, so 2 on either side leaves 4 between their touch areas, and a press cannot land on
  // both.
  return (
    <AnalyticsPressable
      accessibilityRole="switch"
      accessibilityLabel={label}
      accessibilityState={{ checked: isOn }}
      hitSlop={{ ...hitSlopForSize(TOOL), left: 2, right: 2 }}
      onPress={() => onToggle(!isOn)}
      style={dimsWhenPressed([styles.toggle, isOn && styles.on])}
    >
      <Icon size={18} color={isOn ? colors.accentDark : colors.textSecondary} />
    </AnalyticsPressable>
  );
}

/**
 * Shared by the bar, the dropdown's trigger and the toggles, so that they line up. `Toggle` may
 * use it from above because it is read on rendering, after the module has run.
 */
const TOOL = 38;

/**
 * `tools` fills the rest of the bar and aligns to its end, so it keeps its place without the
 * legend. `lexicon` may shrink, so a long name gives way before the toggles do. The trigger drops
 * its vertical padding so that `minHeight` can set its height.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: { minHeight: TOOL, flexDirection: "row", alignItems: "center", gap: 8, paddingVertical: 10 },
    legend: {
      paddingVertical: 4,
      paddingHorizontal: 9,
      borderRadius: 7,
      backgroundColor: colors.wordHighlight,
    },
    tools: { flex: 1, flexDirection: "row", alignItems: "center", justifyContent: "flex-end", gap: 8 },
    lexicon: { flexShrink: 1 },
    trigger: { minHeight: TOOL, paddingVertical: 0 },
    toggle: {
      width: TOOL + 2,
      height: TOOL,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.surface,
    },
    on: { borderColor: colors.accent, backgroundColor: colors.accentSubtle },
  });
