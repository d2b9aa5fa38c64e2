import Star from "lucide-react-native/icons/star";
import Trash2 from "lucide-react-native/icons/trash-2";
import { useState } from "react";
import { showFailure } from "@/data/showFailure";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { useTheme } from "@/theme/ThemeProvider";
import { type ActionSheetItem, BottomActionSheet } from "@/ui/sheets/BottomActionSheet";
import type { ArticleSummary } from "./api";
import { useDeleteArticleMutation } from "./queries";

interface ArticleMenuProps {
  article: ArticleSummary;
  collected: boolean;
  onToggleCollect: () => void;
  /** The menu has left the screen. */
  onGone: () => void;
}

/** What can be done with one article. It is open as long as it is mounted. */
export function ArticleMenu({ article, collected, onToggleCollect, onGone }: ArticleMenuProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { mutateAsync: deleteArticle } = useDeleteArticleMutation();
  const [isOpen, setIsOpen] = useState(true);
  const [isDeleting, setIsDeleting] = useState(false);
  // The words do not turn round while the menu leaves.
  const [wasCollected] = useState(collected);

  const items: ActionSheetItem[] = [
    {
      key: "collect",
      label: t(wasCollected ? "articles_uncollect" : "reading_collect"),
      icon: (
        <Star
          size={20}
          color={wasCollected ? colors.warning : colors.textSecondary}
          fill={wasCollected ? colors.warning : "none"}
        />
      ),
    },
  ];
  if (article.kind !== "curated") {
    items.push({
      key: "delete",
      label: t("articles_delete_title"),
      icon: <Trash2 size={20} color={colors.dangerText} />,
      danger: true,
    });
  }

  function handleSheetSelect(key: string) {
    setIsOpen(false);
    if (key === "delete") setIsDeleting(true);
    // The favourites may have come after the menu: what it offered may be done already.
    else if (collected === wasCollected) onToggleCollect();
  }

  function handleSheetClosed() {
    onGone();
    // Not before: two layers at once would fight for the screen.
    if (isDeleting) handleDeleteArticle();
  }

  function handleDeleteArticle() {
    const remove = () =>
      deleteArticle(article.id).catch((failure) =>
        showFailure(t("core_error"), failure, t("core_failed_to_delete_article")),
      );
    showAlert(t("articles_delete_title"), t("articles_delete_message"), [
      { text: t("settings_cancel"), style: "cancel" },
      { text: t("articles_delete_confirm"), style: "destructive", onPress: remove },
    ]);
  }

  return (
    <BottomActionSheet
      visible={isOpen}
      title={article.title}
      items={items}
      cancelLabel={t("core_cancel")}
      onSelect={handleSheetSelect}
      onClose={() => setIsOpen(false)}
      onClosed={handleSheetClosed}
    />
  );
}
