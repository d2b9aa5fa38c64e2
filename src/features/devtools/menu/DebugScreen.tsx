/*
 * Builds a menu from three facts about the running app and two cards of rows that lead to other
 * screens. The facts are read from the environment, the HTTP module and the device while
 * rendering; each row carries a closure that calls navigate with a route name. The celebration row
 * also shows the present state of its flags, which is why the screen subscribes to that store.
 * InfoRow and Tool draw the two kinds of row, and both leave it to their caller to say where a
 * dividing line belongs.
 */
import { useNavigation } from "@react-navigation/native";
import AudioLines from "lucide-react-native/icons/audio-lines";
import Bell from "lucide-react-native/icons/bell";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import CirclePlay from "lucide-react-native/icons/circle-play";
import FileText from "lucide-react-native/icons/file-text";
import LayoutTemplate from "lucide-react-native/icons/layout-template";
import MessageSquareText from "lucide-react-native/icons/message-square-text";
import PartyPopper from "lucide-react-native/icons/party-popper";
import TriangleAlert from "lucide-react-native/icons/triangle-alert";
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { API_BASE_URL } from "@/data/http";
import { formatCelebrationFlagsSummary } from "@/features/devtools/celebrations/flagsSummary";
import { useDevFlagsStore } from "@/features/progress/devFlags";
import { deviceFacts } from "@/platform/device";
import { APP_ENV } from "@/platform/environment";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Section } from "@/ui/controls/Section";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";

/** Where all the developers' screens are found. */
export function DebugScreen() {
  // The names given to navigate must match routes registered with the navigator, so renaming a
  // route means changing it here too. TutorAudition is the one target here that is given
  // parameters: a tutor and a source.
  const { navigate } = useNavigation();
  // Taken without a selector, because the summary in the celebration row is made from the whole
  // state. A flag that is switched on its own screen is therefore already right in the text on
  // coming back.
  const flags = useDevFlagsStore();
  // The defaults fill in for undefined only. With version 1.4.0 and no build number, the row reads
  // "1.4.0 (-)".
  const { appVersion = "-", buildNumber = "-" } = deviceFacts();

  // In each card the first row goes without showDivider and the later ones set it, since the line
  // belongs to the top of a row. Whoever puts a new row first has to give the former first one the
  // divider.
  return (
    <Screen scroll column contentStyle={styles.page}>
      <Section title="环境">
        <AppCard style={styles.rows}>
          <InfoRow label="APP_ENV" value={APP_ENV} />
          <InfoRow label="API_BASE_URL" value={API_BASE_URL} showDivider />
          <InfoRow label="App 版本" value={`${appVersion} (${buildNumber})`} showDivider />
        </AppCard>
      </Section>
      <Section title="调试工具">
        <AppCard style={styles.rows}>
          <Tool
            title="控件排版回归"
            description="多语言、字号、粗体、加载和大字体样本"
            icon={FileText}
            onPress={() => navigate("DebugTypography")}
          />
          <Tool
            title="应用诊断日志"
            description="生产同款持久化日志、音频状态和一键导出"
            icon={FileText}
            onPress={() => navigate("Diagnostics")}
            showDivider
          />
          <Tool
            title="错误日志"
            description="API 错误与全局未捕获异常，支持导出"
            icon={TriangleAlert}
            onPress={() => navigate("DebugErrorLog")}
            showDivider
          />
          <Tool
            title="通信事件"
            description="对话 SSE / 实时 Chat 事件流"
            icon={AudioLines}
            onPress={() => navigate("DebugVoiceTrace")}
            showDivider
          />
          <Tool
            title="语音 Prompt 调试"
            description="回合练习/自由对话的 prompt 段落来源 + Power 匹配状态"
            icon={MessageSquareText}
            onPress={() => navigate("DebugVoicePrompt")}
            showDivider
          />
          <Tool
            title="即时推送测试"
            description="立即向当前设备发送语音邀请推送，验证完整通知链路"
            icon={Bell}
            onPress={() => navigate("DebugPush")}
            showDivider
          />
        </AppCard>
      </Section>
      <Section title="UI 调试">
        <AppCard style={styles.rows}>
          <Tool
            title="语音 UI 状态预览"
            description="回合制 / 沉浸通话 / 小黑板 / 学习计划各状态的模拟预览"
            icon={LayoutTemplate}
            onPress={() => navigate("DebugVoiceUiPreview")}
          />
          <Tool
            title="老师试听弹窗"
            description="不限学习语言，直接打开试听弹窗；外观跟随 App 的浅色 / 深色"
            icon={CirclePlay}
            onPress={() => navigate("TutorAudition", { tutor: "savage", source: "home" })}
            showDivider
          />
          <Tool
            title="完成庆祝调试"
            description={`当前：${formatCelebrationFlagsSummary(flags)}；开关与全部场景都在这里`}
            icon={PartyPopper}
            onPress={() => navigate("DebugCelebration")}
            showDivider
          />
        </AppCard>
      </Section>
      <Text size="xs" color="textSecondary" lineFactor={1.5}>
        仅对开发者白名单（结对 / admin）可见。所有写操作直接作用于真实账号与后端，请谨慎。
      </Text>
    </Screen>
  );
}

/**
 * The value can be selected, so that an address or version can be copied from the device. It is
 * cut after two lines on the screen. When showDivider is false or undefined the style array holds
 * that value, which React Native skips.
 */
function InfoRow({ label, value, showDivider }: { label: string; value: string; showDivider?: boolean }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.info, showDivider && [styles.divider, { borderTopColor: colors.border }]]}>
      <Text size="xs" color="textSecondary">
        {label}
      </Text>
      <Text weight="bold" numberOfLines={2} selectable>
        {value}
      </Text>
    </View>
  );
}

/**
 * The three borrowed props take their types from SettingsItem itself, so a change there shows up
 * here as a type error and not as a mismatch at run time.
 */
interface ToolProps extends Pick<ComponentProps<typeof SettingsItem>, "title" | "onPress" | "showDivider"> {
  /**
   * Declared here as a plain, required string: every tool has to say what it is for.
   */
  description: string;
  /**
   * The icons from lucide share one component type, so FileText stands for any of them.
   */
  icon: typeof FileText;
}

/**
 * The icon is renamed with a capital because JSX takes a lower-case tag for a built-in element.
 * Everything else is spread on to SettingsItem, so a prop added to ToolProps gets there without
 * further work. rightElement stands after the spread and would win over one of the same name.
 */
function Tool({ icon: Icon, ...item }: ToolProps) {
  const { colors } = useTheme();
  return (
    <SettingsItem
      {...item}
      rightElement={
        <View style={styles.icons}>
          <Icon size={20} color={colors.accent} />
          <ChevronRight size={18} color={colors.textTertiary} />
        </View>
      }
    />
  );
}

/**
 * The info rows have their own vertical padding of 10 on top of the card's, and the divider's
 * colour is left out here because it depends on the theme and is added while rendering.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.lg, paddingTop: spacing.md, paddingBottom: spacing.xl },
  rows: { paddingVertical: spacing.xs },
  info: { gap: 2, paddingVertical: 10 },
  divider: { borderTopWidth: StyleSheet.hairlineWidth },
  icons: { flexDirection: "row", alignItems: "center", gap: spacing.xs },
});
