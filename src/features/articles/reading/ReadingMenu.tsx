/*
 * Lists the further actions of the reading screen in a bottom sheet. A choice closes the sheet
 * first; showing wordbooks and editing follow at once, while listening is only noted in a ref and
 * begins in onClosed.
 */
import Headphones from "lucide-react-native/icons/headphones";
import Pencil from "lucide-react-native/icons/pencil";
import Tags from "lucide-react-native/icons/tags";
import { useRef } from "react";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { BottomActionSheet } from "@/ui/sheets/BottomActionSheet";

interface ReadingMenuProps {
  visible: boolean;
  onClose: () => void;
  wordbooksAreShown: boolean;
  onWordbooks: () => void;
  canListen: boolean;
  onListen: () => void;
  /** For own articles. */
  onEdit?: () => void;
}

export function ReadingMenu({
  visible,
  onClose,
  wordbooksAreShown,
  canListen,
  ...actions
}: ReadingMenuProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  /** The dock of the voice comes when the menu has gone. */
  const listensWhenClosed = useRef(false);
  const ink = colors.textPrimary;

  // Listening stays in the list but is disabled when impossible; editing is left out altogether
  // without onEdit.
  const items = [
    {
      key: "wordbooks",
      label: t("reading_show_wordbooks"),
      icon: <Tags size={20} color={wordbooksAreShown ? colors.accent : ink} />,
    },
    {
      key: "listen",
      label: t("reading_enter_listen"),
      icon: <Headphones size={20} color={ink} />,
      disabled: !canListen,
    },
    ...(actions.onEdit
      ? [{ key: "edit", label: t("core_edit"), icon: <Pencil size={20} color={ink} /> }]
      : []),
  ];

  return (
    <BottomActionSheet
      visible={visible}
      title={t("core_more_actions")}
      cancelLabel={t("core_cancel")}
      items={items}
      onSelect={(key) => {
        onClose();
        if (key === "wordbooks") actions.onWordbooks();
        if (key === "listen") listensWhenClosed.current = true;
        if (key === "edit") actions.onEdit?.();
      }}
      onClose={onClose}
      onClosed={() => {
        if (listensWhenClosed.current) actions.onListen();
        // Reset after each closing, or a later closing without this choice would start listening
        // again.
        listensWhenClosed.current = false;
      }}
    />
  );
}
