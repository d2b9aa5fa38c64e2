/*
 * Lays out the top bar of a stage: a close button, the name with an optional badge above a
 * subtitle, and a mute button. The muted state lives with the caller; a press only asks for the
 * opposite of what was passed in, and the icon changes once the new value comes back as a prop.
 * Without sound a spacer as wide as a button takes the place on the right, which keeps the title
 * in the middle.
 */
import Volume2 from "lucide-react-native/icons/volume-2";
import VolumeX from "lucide-react-native/icons/volume-x";
import X from "lucide-react-native/icons/x";
import { View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { ControlText } from "@/ui/controls/ControlText";
import { AutoFitSubtitle } from "./AutoFitSubtitle";
import type { TutorStagePalette } from "./palette";
import { RoundButton } from "./RoundButton";
import type { TutorStageStyles } from "./stageStyles";

interface StageHeaderProps {
  palette: TutorStagePalette;
  styles: TutorStageStyles;
  name: string;
  /**
   * Missing or empty, it draws no badge.
   */
  badge?: string;
  subtitle: string;
  /** Without it there is nothing to mute. */
  sound?: { muted: boolean; setMuted(muted: boolean): void };
  onClose: () => void;
}

/** Who stands on the stage, between the ways to leave and to silence it. */
export function StageHeader({ palette, styles, name, badge, subtitle, sound, onClose }: StageHeaderProps) {
  const { t } = useMobileCoreI18n();
  // The icon shows the present state, while the label of the button names what a press will do.
  const VolumeIcon = sound?.muted ? VolumeX : Volume2;
  return (
    <View style={styles.header}>
      <RoundButton styles={styles} label={t("core_close")} onPress={onClose}>
        <X size={18} color={palette.roundFg} />
      </RoundButton>
      <View style={styles.title}>
        <View style={styles.titleLine}>
          <ControlText numberOfLines={1} style={styles.name}>
            {name}
          </ControlText>
          {badge ? (
            <View style={styles.badge}>
              <ControlText numberOfLines={1} style={styles.badgeText}>
                {badge}
              </ControlText>
            </View>
          ) : null}
        </View>
        <AutoFitSubtitle text={subtitle} style={styles.subtitle} />
      </View>
      {sound ? (
        <RoundButton
          styles={styles}
          label={t(sound.muted ? "landing_tutor_demo_unmute" : "landing_tutor_demo_mute")}
          selected={sound.muted}
          onPress={() => sound.setMuted(!sound.muted)}
        >
          <VolumeIcon size={18} color={palette.roundFg} />
        </RoundButton>
      ) : (
        <View style={styles.spacer} />
      )}
    </View>
  );
}
