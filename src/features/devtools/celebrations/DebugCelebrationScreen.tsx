/*
 * Renders the developer page on which celebrations are tuned and played. The flag rows write
 * straight to the dev flags store. The in-call card ends a Home run and opens the voice preview
 * with a scenario id, while the Home cards pass their id to a scripted run that shows made-up days
 * and then gives the real one back. That run lives in a store and timers outside the component, so
 * it goes on while the developer is on Home and is ended when this page gets focus again.
 */
import { useFocusEffect, useNavigation } from "@react-navigation/native";
import { useCallback } from "react";
import { StyleSheet } from "react-native";
import { ScenarioCard } from "@/features/devtools/menu/ScenarioCard";
import { Segmented } from "@/features/devtools/menu/Segmented";
import {
  CELEBRATION_PREVIEW_CATEGORY_KEY,
  VOICE_PREVIEW_CATEGORIES,
} from "@/features/devtools/voicePreview/scenarios";
import { useDevFlagsStore } from "@/features/progress/devFlags";
import { showAlert } from "@/platform/alerts";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Section } from "@/ui/controls/Section";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import {
  launchCelebrationCallScenario,
  runCelebrationHomeScenario,
  stopCelebrationHomeScenario,
  useCelebrationDebugRunStore,
} from "./homeRun";
import { CELEBRATION_HOME_GROUPS } from "./homeScenarios";
import { resetCelebrationDebugRecords } from "./records";

/**
 * Looked up once, when the module loads. Without a category of that key it is undefined, and the
 * page leaves out the in-call section instead of failing on its scenarios.
 */
const IN_CALL = VOICE_PREVIEW_CATEGORIES.find(({ key }) => key === CELEBRATION_PREVIEW_CATEGORY_KEY);

/** How this build celebrates, and every celebration at a tap. */
export function DebugCelebrationScreen() {
  const navigation = useNavigation();
  // The empty dependency list keeps the callback the same between renders. A new callback would
  // make the effect run again while the page has focus, and a run just started here could be
  // stopped by a mere re-render.
  useFocusEffect(
    useCallback(() => {
      // A run stays active after its automatic restore, only with `restored` set, so coming back
      // after ten seconds still ends it here and clears the store. The state is read through
      // getState because the page shows nothing of it and need not render when it changes.
      if (useCelebrationDebugRunStore.getState().active) stopCelebrationHomeScenario();
    }, []),
  );

  // The call launcher needs this screen's navigation and so gets a closure. The Home runner goes
  // through the app-wide navigation ref and takes the id alone, which lets it go on once this page
  // is left.
  return (
    <Screen scroll column contentStyle={styles.page}>
      <Text {...SMALL_PRINT}>
        每个场景用真实页面渲染，只把数据换成模拟快照：不建会话、不连网、不发奖励。开关改完立即生效。
        通话场景只在本次进入内去重、不占频率上限额度；首页场景开播前自动清空「已庆祝」记录与额度（周报去重键保留），均可反复重播。
      </Text>
      <Section title="实验开关">
        <Flags />
      </Section>
      {IN_CALL ? (
        <Section title="通话中" hint="真实沉浸通话页 + 模拟计划推送。顶部浮标可同组切换、↻ 重播。">
          <ScenarioCard
            tag="通话"
            scenarios={IN_CALL.scenarios}
            onPress={(id) => launchCelebrationCallScenario(navigation, id)}
          />
        </Section>
      ) : null}
      {CELEBRATION_HOME_GROUPS.map(({ key, title, description, scenarios }) => (
        <Section key={key} title={title} hint={description}>
          <ScenarioCard tag="首页" scenarios={scenarios} onPress={runCelebrationHomeScenario} />
        </Section>
      ))}
      <Text {...SMALL_PRINT}>首页侧场景约 10 秒后自动还原真实今日数据；底部浮标 ✕ 立即还原并回到本页。</Text>
    </Screen>
  );
}

/**
 * Looked up by the current mode for the line under its row, so another mode needs an entry here as
 * well as an option in the control below.
 */
const MODES = {
  off: "现网表现",
  fx: "方案一：只给现有元素加动效（周报卡片单独进默认档，也弹）",
  ui: "方案二：再叠加横幅、完美一天半屏与里程碑页",
};

function Flags() {
  // Taken without a selector, so the rows render again on any change in the store. The forced
  // reduced motion is a boolean there: the control shows it as "system" or "force" and turns the
  // choice back into a boolean on change.
  const flags = useDevFlagsStore();
  const { colors } = useTheme();
  return (
    <AppCard style={styles.rows}>
      <SettingsItem
        title="结算反馈"
        description={MODES[flags.celebrationMode]}
        footer={
          <Segmented
            options={[
              { value: "off", label: "关闭" },
              { value: "fx", label: "加动效" },
              { value: "ui", label: "再叠加 UI" },
            ]}
            value={flags.celebrationMode}
            onChange={flags.setCelebrationMode}
          />
        }
      />
      <SettingsItem
        title="动效档位"
        description="粒子量与时长：小 = 每件事降一档，大 = 升一档"
        showDivider
        footer={
          <Segmented
            options={[
              { value: "S", label: "小（默认）" },
              { value: "M", label: "中" },
              { value: "L", label: "大" },
            ]}
            value={flags.celebrationLevel}
            onChange={flags.setCelebrationLevel}
          />
        }
      />
      <SettingsItem
        title="庆祝风格"
        showDivider
        footer={
          <Segmented
            options={[
              { value: "A", label: "A 彩纸" },
              { value: "B", label: "B 海洋（默认）" },
            ]}
            value={flags.celebrationStyle}
            onChange={flags.setCelebrationStyle}
          />
        }
      />
      <SettingsItem
        title="减弱动态"
        description="强制开：不放粒子，只留状态变化与文字（验收降级）"
        showDivider
        footer={
          <Segmented
            options={[
              { value: "system", label: "跟随系统" },
              { value: "force", label: "强制开" },
            ]}
            value={flags.celebrationForceReduceMotion ? "force" : "system"}
            onChange={(value) => flags.setCelebrationForceReduceMotion(value === "force")}
          />
        }
      />
      <SettingsItem
        title="震动"
        description="连续测时可关"
        showDivider
        rightElement={
          <Switch label="震动" value={flags.celebrationHaptics} onValueChange={flags.setCelebrationHaptics} />
        }
      />
      <SettingsItem
        title="清空「已庆祝」记录"
        titleStyle={{ color: colors.accent }}
        showDivider
        onPress={clearRecords}
      />
    </AppCard>
  );
}

async function clearRecords() {
  // Waited for, so that the message comes only after the records are gone. If clearing rejects, no
  // message claims that it worked.
  await resetCelebrationDebugRecords();
  showAlert(
    "已清空",
    "本机「已庆祝」记录（本课 / 计划 / 完美一天 / 连续里程碑去重键）、频率上限额度与首页弹层队列已清空；上周周报的去重键保持不变。",
  );
}

/**
 * Without `as const` the size and colour would widen to plain strings and no longer fit props that
 * take only certain names.
 */
const SMALL_PRINT = { size: "xs", color: "textSecondary", lineFactor: 1.5 } as const;

const styles = StyleSheet.create({
  page: { gap: spacing.lg, paddingTop: spacing.md, paddingBottom: spacing.xl },
  rows: { paddingVertical: spacing.xs },
});
