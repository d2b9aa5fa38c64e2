import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";

export interface TodayPickCardProps {
  /** The article is still being written. */
  pending?: boolean;
  /** A recommended article stands in for the one that would be written. */
  fallback?: boolean;
  title?: string;
  originalTitle?: string;
  difficultyCode?: string;
  wordCount?: number;
  learningWordHits?: number;
  coverKind?: string;
  coverEmoji?: string;
  coverImageUrl?: string;
  coverPalette?: string;
  read?: boolean;
  /** why this article was chosen */
  reason?: string;
  /** of the tutor who says so */
  personaInitial?: string;
  onPress?: () => void;
  compact?: boolean;
}

/** What both forms of the card call it, and when it can be opened. */
export function usePickCard({ pending, fallback, title, onPress }: TodayPickCardProps) {
  const { t } = useMobileCoreI18n();
  const heading = t(fallback ? "today_pick_fallback_title" : "today_pick_title");
  const open = pending ? undefined : onPress;
  return {
    heading,
    label: title ? `${heading}：${title}` : heading,
    onPress: open,
    analyticsTarget: open && (fallback ? "daily_pick_fallback" : "daily_pick"),
  } as const;
}
