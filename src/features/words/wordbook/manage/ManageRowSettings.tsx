/*
 * Draws the settings of one wordbook in the manage sheet: switches for use, highlighting and
 * review, and at most one number to type. It keeps no state: values are read from `row`, and a
 * change goes up through `onPatch` as a single field and comes back in the next `row`. The
 * learner's own wordbook has review fixed on and a daily review goal; another one has a limit of
 * new words, shown while it is reviewed. Amounts stay text here and become numbers within limits
 * when the sheet builds its updates.
 */
import type { LucideIcon } from "lucide-react-native";
import BookOpen from "lucide-react-native/icons/book-open";
import GraduationCap from "lucide-react-native/icons/graduation-cap";
import Highlighter from "lucide-react-native/icons/highlighter";
import Sprout from "lucide-react-native/icons/sprout";
import Target from "lucide-react-native/icons/target";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";
import { TextInput } from "@/ui/controls/TextInput";
import type { ManageSheetRow } from "./manageRow";

interface ManageRowSettingsProps {
  row: ManageSheetRow;
  /**
   * Takes just the fields that changed; the rest of the row stays as it is.
   */
  onPatch: (fields: Partial<ManageSheetRow>) => void;
  t: Translator;
}

/** What a lexicon is for, and how much of it a day. */
export function ManageRowSettings({ row, onPatch, t }: ManageRowSettingsProps) {
  // For the learner's own wordbook the review switch shows on whatever `row.review` says, just as
  // buildWordbookLexiconUpdates sends it. Another wordbook loses its amount field when review goes
  // off, but the typed text stays in the row and is back when review is switched on again.
  const { isMyWordbook, color } = row;
  return (
    <View>
      <Setting icon={BookOpen} color={color} label={t("core_wb_enable")}>
        <Switch
          label={t("core_wb_enable")}
          value={row.enabled}
          onValueChange={(enabled) => onPatch({ enabled })}
        />
      </Setting>
      <Setting icon={Highlighter} color={color} label={t("core_wb_highlight")}>
        <Switch
          label={t("core_wb_highlight")}
          value={row.highlight}
          onValueChange={(highlight) => onPatch({ highlight })}
        />
      </Setting>
      <Setting icon={GraduationCap} color={color} label={t("core_wb_review")}>
        <Switch
          label={t("core_wb_review")}
          value={isMyWordbook || row.review}
          disabled={isMyWordbook}
          onValueChange={(review) => onPatch({ review })}
        />
      </Setting>
      {isMyWordbook ? (
        <Setting icon={Target} color={color} label={t("settings_daily_review_goal")}>
          <Amount
            label={t("settings_daily_review_goal")}
            value={row.dailyReviewGoal}
            onChange={(dailyReviewGoal) => onPatch({ dailyReviewGoal })}
          />
        </Setting>
      ) : row.review ? (
        <Setting icon={Sprout} color={color} label={t("core_wb_new_per_day")}>
          <Amount
            label={t("core_wb_new_per_day")}
            value={row.dailyNewWordLimit}
            onChange={(dailyNewWordLimit) => onPatch({ dailyNewWordLimit })}
          />
        </Setting>
      ) : null}
    </View>
  );
}

interface SettingProps {
  icon: LucideIcon;
  /** The lexicon's: it shows what the colour is for. */
  color: string;
  label: string;
  children: ReactNode;
}

/**
 * The tint behind the icon is the colour with `1F` added as its alpha, about 12%: "#F59E0B"
 * becomes "#F59E0B1F". That works for six-digit hex colours, not for named ones.
 */
function Setting({ icon: Icon, color, label, children }: SettingProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.setting}>
      <View style={[styles.icon, { backgroundColor: `${color}1F` }]}>
        <Icon size={17} color={color} />
      </View>
      <Text style={styles.label}>{label}</Text>
      {children}
    </View>
  );
}

interface AmountProps {
  label: string;
  value: string;
  onChange: (value: string) => void;
}

/**
 * Strips all but digits: "1a2" is passed on as "12". An emptied field is passed on as "", so it
 * can be cleared while typing; the usual amount takes its place only when the updates are built.
 */
function Amount({ label, value, onChange }: AmountProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <TextInput
      accessibilityLabel={label}
      value={value}
      onChangeText={(typed) => onChange(typed.replace(/\D/g, ""))}
      keyboardType="number-pad"
      maxLength={4}
      selectTextOnFocus
      style={styles.amount}
    />
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    setting: { minHeight: 50, flexDirection: "row", alignItems: "center", gap: 12 },
    icon: {
      width: 30,
      height: 30,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.sm,
    },
    label: { flex: 1 },
    amount: {
      width: 64,
      height: 40,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.controlFill,
      fontWeight: typography.fontWeight.bold,
      textAlign: "center",
    },
  });
