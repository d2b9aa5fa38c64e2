/*
 * Folds a part of a card away behind a toggle that names it and tells whether it opens or closes.
 * The open state is kept here, starts from `required`, and is opened again whenever `required`
 * turns from false to true.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronUp from "lucide-react-native/icons/chevron-up";
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface GuidePlanAdjustmentProps {
  label: string;
  /** Something is missing in it: it opens by itself. */
  required?: boolean;
  disabled?: boolean;
  /**
   * Mounted only while the section is open, so state kept inside them is lost on closing; what
   * must last belongs to the parent.
   */
  children: ReactNode;
}

/** The part of a card in which the plan can be changed, out of sight until it is wanted. */
export function GuidePlanAdjustment({
  label,
  required = false,
  disabled = false,
  children,
}: GuidePlanAdjustmentProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const [isOpen, setIsOpen] = useState(required);
  const [wasRequired, setWasRequired] = useState(required);
  // Compares with the previous value during render, so the section opens before a closed one is
  // painted. `wasRequired` has to be updated here, or the condition would stay true and render
  // without end. Only false to true opens it: a change back leaves it as it is, and the learner
  // may close it while `required` holds.
  if (required !== wasRequired) {
    setWasRequired(required);
    if (required) setIsOpen(true);
  }

  const toggleLabel = `${t(isOpen ? "core_collapse" : "core_edit")} · ${label}`;
  const Chevron = isOpen ? ChevronUp : ChevronDown;
  // Disabling does not fold an open section: its content stays in sight but takes no touches and
  // is hidden from screen readers.
  return (
    <View style={[styles.section, { borderTopColor: colors.border }]}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen, disabled }}
        disabled={disabled}
        onPress={() => setIsOpen(!isOpen)}
        style={dimsWhenPressed(styles.toggle)}
      >
        <ControlText style={[styles.label, { color: colors.textSecondary }]}>{toggleLabel}</ControlText>
        <Chevron size={18} color={colors.textSecondary} />
      </AnalyticsPressable>
      {isOpen ? (
        <View
          aria-hidden={disabled}
          importantForAccessibility={disabled ? "no-hide-descendants" : "auto"}
          style={[styles.content, { pointerEvents: disabled ? "none" : "auto" }]}
        >
          {children}
        </View>
      ) : null}
    </View>
  );
}

/**
 * The negative margin lets the top line reach past the parent's padding by `spacing.md`; toggle
 * and content add the same amount back to stay aligned.
 */
const styles = StyleSheet.create({
  section: { marginHorizontal: -spacing.md, borderTopWidth: StyleSheet.hairlineWidth },
  toggle: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    paddingHorizontal: spacing.md,
  },
  label: { fontSize: typography.fontSize.sm },
  content: { gap: 12, paddingHorizontal: spacing.md, paddingBottom: spacing.md, paddingTop: spacing.xs },
});
