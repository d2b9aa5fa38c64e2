import ChevronDown from "lucide-react-native/icons/chevron-down";
import Headphones from "lucide-react-native/icons/headphones";
import MessageCircle from "lucide-react-native/icons/message-circle";
import { StyleSheet } from "react-native";
import type { VoiceChannel } from "@/features/tutors/channelPreference";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { haptic } from "@/theme/haptics";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { InlineDropdown } from "@/ui/sheets/InlineDropdown";

interface HeroChannelSelectorProps {
  channel: VoiceChannel;
  onSelect: (channel: VoiceChannel) => void;
}

/** Chat or call: the right end of the hero's main button. */
export function HeroChannelSelector({ channel, onSelect }: HeroChannelSelectorProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);

  function select(value: string) {
    if (value === channel || (value !== "chat" && value !== "call")) return;
    haptic("selection");
    onSelect(value);
  }

  return (
    <InlineDropdown
      label={t("today_mode_label")}
      hideLabel
      value={channel}
      onSelect={select}
      animationType="none"
      options={[
        {
          value: "chat",
          label: t("today_mode_chat"),
          description: t("today_mode_chat_description"),
          icon: <MessageCircle size={16} color={colors.accent} />,
        },
        {
          value: "call",
          label: t("today_mode_call"),
          description: t("today_mode_call_description"),
          icon: <Headphones size={16} color={colors.accent} />,
        },
      ]}
      triggerStyle={styles.trigger}
      triggerOpenStyle={styles.open}
      triggerPressedStyle={styles.pressed}
      triggerContent={<ChevronDown size={16} strokeWidth={2.4} color={colors.homeHeroCtaText} />}
    />
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    trigger: {
      height: MIN_TOUCH_SIZE,
      paddingVertical: 0,
      paddingHorizontal: 16,
      borderWidth: 0,
      borderRadius: 0,
      backgroundColor: "transparent",
    },
    open: { backgroundColor: colors.homeHeroCtaSegActive },
    pressed: { opacity: 0.62 },
  });
