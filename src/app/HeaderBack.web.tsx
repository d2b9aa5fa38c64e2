import { useNavigation } from "@react-navigation/native";
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";

interface HeaderBackProps {
  tintColor?: string;
  canGoBack?: boolean;
}

/** The navigation's own button calls itself by the route behind it, in English, and loads a picture. */
export function HeaderBack({ tintColor, canGoBack }: HeaderBackProps) {
  const { t } = useMobileCoreI18n();
  const { goBack } = useNavigation();
  return canGoBack ? (
    <IconTouchTarget accessibilityLabel={t("core_voice_back_label")} onPress={goBack}>
      <ChevronLeft size={26} color={tintColor} />
    </IconTouchTarget>
  ) : null;
}
