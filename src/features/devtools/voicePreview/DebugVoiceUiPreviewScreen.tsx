/*
 * Lists the voice preview scenarios by category and opens the tapped one on the route of its
 * category's target. The scenario's id travels as a route parameter, from which the preview
 * screens look the scenario up again. A switch at the top sets a developer flag for the look of
 * the immersive call.
 */
import { StackActions, useNavigation } from "@react-navigation/native";
import { StyleSheet } from "react-native";
import { ScenarioCard } from "@/features/devtools/menu/ScenarioCard";
import { useDevFlagsStore } from "@/features/progress/devFlags";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Section } from "@/ui/controls/Section";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { VOICE_PREVIEW_CATEGORIES, VOICE_PREVIEW_PARAM, VOICE_PREVIEW_ROUTES } from "./scenarios";

/**
 * Keyed by a category's target, like VOICE_PREVIEW_ROUTES, so a new target needs an entry in both.
 */
const TAGS = { practice: "回合制", realtime: "沉浸" };

/** Every state of the chat and of the call, at a tap. */
export function DebugVoiceUiPreviewScreen() {
  // Scenarios are opened with a push, which puts a new screen above this list, so going back from
  // it returns here.
  const { dispatch } = useNavigation();
  // The flag lives in the developer flags store and not in this screen, so it outlasts the visit
  // to this page.
  const { immersiveLightAppearance, setImmersiveLightAppearance } = useDevFlagsStore();
  return (
    <Screen scroll column contentStyle={styles.page}>
      <Text size="xs" color="textSecondary" lineFactor={1.5}>
        每个场景用真实页面渲染，只把会话数据换成模拟快照：不建会话、不连网、不录音。
        预览页顶部浮标可在同分类内前后切换，点标题可收起。
      </Text>
      <AppCard style={styles.rows}>
        <SettingsItem
          title="沉浸通话浅色外观"
          description="开：沉浸通话随 App 主题（浅色 / 深色 / 跟随系统）；关：恒为深色（现网）"
          rightElement={
            <Switch
              label="沉浸通话浅色外观"
              value={immersiveLightAppearance}
              onValueChange={setImmersiveLightAppearance}
            />
          }
        />
      </AppCard>
      {VOICE_PREVIEW_CATEGORIES.map(({ key, title, description, target, scenarios }) => (
        <Section key={key} title={title} hint={description}>
          <ScenarioCard
            tag={TAGS[target]}
            scenarios={scenarios}
            onPress={(id) =>
              dispatch(StackActions.push(VOICE_PREVIEW_ROUTES[target], { [VOICE_PREVIEW_PARAM]: id }))
            }
          />
        </Section>
      ))}
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: spacing.lg, paddingTop: spacing.lg, paddingBottom: spacing.xl },
  rows: { paddingVertical: spacing.xs },
});
