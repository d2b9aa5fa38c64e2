import { spacing } from "@/theme/tokens";

/** How a page about one plan or one conversation lies on the screen. */
export const detailPage = {
  column: true,
  scroll: { showsVerticalScrollIndicator: false },
  contentStyle: { gap: 12, paddingTop: spacing.md, paddingBottom: spacing.xl },
} as const;
