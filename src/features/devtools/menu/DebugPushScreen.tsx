/*
 * Shows two forms that each ask the server for a test push and then report what became of it. Both
 * are the same PushForm; apart from their texts and button style they differ in forcesAlert, which
 * goes to useTrigger and comes back as loading, stats, error and a trigger function. A press on
 * the button calls trigger, the spinner stands in while it runs, and the outcome unfolds at the
 * foot of the same card.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Section } from "@/ui/controls/Section";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import type { PushTriggerStats } from "./api";
import { useTrigger } from "./queries";

/** Lets the tutor call at once, to see whether and how it arrives. */
export function DebugPushScreen() {
  return (
    <Screen scroll column contentStyle={styles.page}>
      <PushForm
        title="应用内通知"
        description="发送标准 voice_invite 推送。App 在前台时由 notificationRouter 拦截，触发 app 内来电 UI。"
        hint="测试路径：APNS → notificationRouter → 来电弹窗"
        button="发送（应用内）"
        variant="primary"
        forcesAlert={false}
      />
      <PushForm
        title="应用外通知"
        description="发送纯 alert 推送（不含 voice_invite type/category）。不被 notificationRouter 拦截， 直接进 iOS 系统通知中心。"
        hint="测试路径：APNS → iOS 系统横幅 → 通知中心"
        button="发送（系统通知）"
        variant="secondary"
        forcesAlert
      />
    </Screen>
  );
}

interface PushFormProps {
  title: string;
  description: string;
  hint: string;
  button: string;
  variant: "primary" | "secondary";
  /**
   * Handed to useTrigger unchanged. The form for the in-app call passes false, the one for the
   * plain system alert passes true.
   */
  forcesAlert: boolean;
}

function PushForm({ title, description, hint, button, variant, forcesAlert }: PushFormProps) {
  const { colors } = useTheme();
  // The hook is called inside the form and not in the screen, so each card asks with its own flag
  // and shows what its own call returns.
  const { loading, stats, error, trigger } = useTrigger(forcesAlert);
  // While loading, the button is taken away altogether, so a second press cannot start another
  // push from this card. The result box is drawn for stats or for an error, and the two are tested
  // apart: if both are set, the figures come first and the error below them.
  return (
    <Section title={title}>
      <AppCard style={styles.card}>
        <Text size="sm" style={styles.description}>
          {description}
        </Text>
        <Text size="xs" color="textSecondary" style={styles.hint}>
          {hint}
        </Text>
        <View style={styles.action}>
          {loading ? <Spinner /> : <AppButton variant={variant} title={button} onPress={trigger} />}
        </View>
        {stats || error ? (
          <View style={[styles.result, { borderTopColor: colors.border }]}>
            {stats ? <Stats stats={stats} /> : null}
            {error ? (
              <Text size="sm" color="danger" style={styles.error}>
                {error}
              </Text>
            ) : null}
          </View>
        ) : null}
      </AppCard>
    </Section>
  );
}

/**
 * The headline looks at delivered alone: 3 attempted, 1 delivered and 2 failed still reads as a
 * success in green, while 0 delivered reads as not delivered in grey, whatever the other counts
 * are. The counts are passed as children, so a 0 is printed and not skipped.
 */
function Stats({ stats: { attempted, delivered, failed, invalid } }: { stats: PushTriggerStats }) {
  return (
    <>
      <Line label="投递结果" color={delivered > 0 ? "success" : "textSecondary"} isFirst>
        {delivered > 0 ? "✓ 成功" : "✗ 未投递"}
      </Line>
      <Line label="尝试">{attempted}</Line>
      <Line label="成功">{delivered}</Line>
      <Line label="失败">{failed}</Line>
      <Line label="无效 token">{invalid}</Line>
    </>
  );
}

interface LineProps {
  label: string;
  /**
   * A name in the theme and not a colour value. Left out, the choice is up to Text.
   */
  color?: keyof ThemeColors;
  isFirst?: boolean;
  children: ReactNode;
}

/**
 * The line is drawn above a row, so the first one goes without: the result box already has a top
 * border, and the two would lie on each other.
 */
function Line({ label, color, isFirst = false, children }: LineProps) {
  const { colors } = useTheme();
  return (
    <View style={[styles.line, !isFirst && [styles.divider, { borderTopColor: colors.border }]]}>
      <Text size="sm" color="textSecondary">
        {label}
      </Text>
      <Text size="sm" weight="semibold" color={color}>
        {children}
      </Text>
    </View>
  );
}

/**
 * The action row is at least 52 high with either content, which keeps the card from shrinking when
 * the smaller spinner takes the button's place.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.lg, paddingTop: spacing.md, paddingBottom: spacing.xl },
  card: { gap: spacing.sm },
  description: { lineHeight: 20 },
  hint: { lineHeight: 18 },
  action: { minHeight: 52, alignItems: "flex-start", justifyContent: "center" },
  result: { marginTop: spacing.xs, borderTopWidth: StyleSheet.hairlineWidth },
  line: { flexDirection: "row", justifyContent: "space-between", gap: spacing.md, paddingVertical: 10 },
  divider: { borderTopWidth: StyleSheet.hairlineWidth },
  error: { paddingTop: spacing.sm, lineHeight: 20 },
});
