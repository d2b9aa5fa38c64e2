import { type NavigationProp, StackActions } from "@react-navigation/native";
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import Eye from "lucide-react-native/icons/eye";
import RotateCcw from "lucide-react-native/icons/rotate-ccw";
import X from "lucide-react-native/icons/x";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { RootRoutes } from "@/routes";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import type { VoicePreviewScenario } from "./scenario";
import {
  findVoicePreviewScenario,
  siblingVoicePreviewScenario,
  VOICE_PREVIEW_PARAM,
  VOICE_PREVIEW_ROUTES,
  voicePreviewPosition,
} from "./scenarios";

interface VoicePreviewBadgeProps {
  scenarioId: string;
  /** of the screen that shows the scenario */
  navigation: Pick<NavigationProp<RootRoutes>, "dispatch" | "goBack">;
}

/** Says over a previewed screen what it shows, and steps through the scenarios. */
export function VoicePreviewBadge({ scenarioId, navigation }: VoicePreviewBadgeProps) {
  const { top } = useSafeAreaInsets();
  const [isFolded, setIsFolded] = useState(false);
  const scenario = findVoicePreviewScenario(scenarioId);
  const position = voicePreviewPosition(scenarioId);

  function open(next: VoicePreviewScenario | undefined) {
    if (!next) return;
    const { [next.target]: route } = VOICE_PREVIEW_ROUTES;
    navigation.dispatch(StackActions.replace(route, { [VOICE_PREVIEW_PARAM]: next.id }));
  }

  if (isFolded) {
    return (
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel="展开预览浮标"
        hitSlop={10}
        onPress={() => setIsFolded(false)}
        style={dimsWhenPressed([styles.dot, { top: top + 6 }])}
      >
        <Eye size={14} color="#FFFFFF" />
      </AnalyticsPressable>
    );
  }
  return (
    <View style={[styles.strip, { top: top + 6 }]}>
      <View style={styles.pill}>
        <IconButton
          label="上一个场景"
          icon={ChevronLeft}
          onPress={() => open(siblingVoicePreviewScenario(scenarioId, -1))}
        />
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel="收起预览浮标"
          hitSlop={8}
          onPress={() => setIsFolded(true)}
          style={dimsWhenPressed(styles.title)}
        >
          <ControlText style={styles.tag}>
            {position ? `预览 ${position.index + 1}/${position.total}` : "预览"}
          </ControlText>
          <ControlText numberOfLines={1} style={styles.name}>
            {scenario?.title ?? scenarioId}
          </ControlText>
        </AnalyticsPressable>
        <IconButton label="重播当前场景" icon={RotateCcw} onPress={() => open(scenario)} />
        <IconButton
          label="下一个场景"
          icon={ChevronRight}
          onPress={() => open(siblingVoicePreviewScenario(scenarioId, 1))}
        />
        <IconButton label="退出预览" icon={X} onPress={navigation.goBack} />
      </View>
    </View>
  );
}

interface IconButtonProps {
  label: string;
  icon: typeof X;
  onPress: () => void;
}

function IconButton({ label, icon: Icon, onPress }: IconButtonProps) {
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
      onPress={onPress}
      style={dimsWhenPressed(styles.iconButton)}
    >
      <Icon size={15} color="#FFFFFF" />
    </AnalyticsPressable>
  );
}

const GROUND = "rgba(20,22,28,0.84)";
/** Above every layer of the call. */
const TOPMOST = { zIndex: 4000, elevation: 4000 };

const styles = StyleSheet.create({
  dot: {
    ...TOPMOST,
    position: "absolute",
    right: 10,
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: GROUND,
  },
  strip: {
    ...TOPMOST,
    position: "absolute",
    left: 0,
    right: 0,
    alignItems: "center",
    pointerEvents: "box-none",
  },
  pill: {
    maxWidth: "86%",
    flexDirection: "row",
    alignItems: "center",
    paddingHorizontal: 6,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: "rgba(255,255,255,0.28)",
    borderRadius: radius.full,
    backgroundColor: GROUND,
  },
  iconButton: { width: 28, height: 30, alignItems: "center", justifyContent: "center" },
  title: {
    flexShrink: 1,
    minHeight: 30,
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingHorizontal: 4,
  },
  tag: { fontSize: 11, fontWeight: typography.fontWeight.bold, color: "#FBBF24" },
  name: { flexShrink: 1, fontSize: 12, color: "#FFFFFF" },
});
