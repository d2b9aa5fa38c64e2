/*
 * Lists what can be done with one tutor: hearing the voice for all, editing and deleting only for
 * the learner's own. The sheet reports a key, which goes on as the action, and is then asked to
 * close.
 */
import Pencil from "lucide-react-native/icons/pencil";
import Trash2 from "lucide-react-native/icons/trash-2";
import Volume2 from "lucide-react-native/icons/volume-2";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { type ActionSheetItem, BottomActionSheet } from "@/ui/sheets/BottomActionSheet";

/**
 * These are the keys of the items below. The key is cast and not checked, so a new item needs its
 * name here as well.
 */
export type PersonaAction = "preview" | "edit" | "delete";

interface PersonaActionSheetProps {
  visible: boolean;
  /** The learner has made this tutor. */
  isCustom: boolean;
  /** It is the learner's tutor at present. */
  isActive: boolean;
  onAction: (action: PersonaAction) => void;
  onClose: () => void;
  onClosed: () => void;
}

export function PersonaActionSheet({
  visible,
  isCustom,
  isActive,
  onAction,
  onClose,
  onClosed,
}: PersonaActionSheetProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // The bin loses its warning colour when the tutor is in use, to match the inactive item.
  const binColor = isActive ? colors.textTertiary : colors.danger;
  const own: ActionSheetItem[] = [
    {
      key: "edit",
      label: t("core_voice_edit_mentor"),
      icon: <Pencil size={20} color={colors.textPrimary} />,
    },
    {
      key: "delete",
      label: t("core_voice_delete_mentor"),
      icon: <Trash2 size={20} color={binColor} />,
      danger: true,
      inactive: isActive,
    },
  ];
  return (
    <BottomActionSheet
      visible={visible}
      items={[
        {
          key: "preview",
          label: t("core_voice_preview_voice"),
          icon: <Volume2 size={20} color={colors.textPrimary} />,
        },
        ...(isCustom ? own : []),
      ]}
      cancelLabel={t("core_cancel")}
      onSelect={(key) => {
        // The action is told before the closing, so the handler runs while the owner still holds
        // the sheet as open.
        onAction(key as PersonaAction);
        onClose();
      }}
      onClose={onClose}
      onClosed={onClosed}
    />
  );
}
