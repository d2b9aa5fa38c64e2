/*
 * Lays out the loading, skeleton, error and empty components side by side with fixed props, so
 * that their looks can be compared in one scroll. Nothing here loads or fails, and the page keeps
 * no state. The retry, dismiss and action handlers are all one toast, so a press proves only that
 * the callback arrived. The variants meant for a whole screen are wrapped in a frame that lends
 * them height.
 */
import BookOpen from "lucide-react-native/icons/book-open";
import type { ReactNode } from "react";
import { View } from "react-native";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Skeleton } from "@/ui/controls/Skeleton";
import { Spinner } from "@/ui/controls/Spinner";
import { BubbleSpinner } from "@/ui/drawings/BubbleSpinner";
import { OceanSpinner } from "@/ui/drawings/OceanSpinner";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { showToast } from "@/ui/Toast";

/**
 * A floor for the height, not a limit: taller content still stretches it. Without it the box would
 * shrink to its content, and a state meant for a whole screen would have no room around it.
 */
const Frame = ({ children }: { children: ReactNode }) => <View style={{ minHeight: 300 }}>{children}</View>;

/**
 * Several components appear both with and without their optional props, so that the defaults can
 * be seen too. Among the skeletons, a radius of 28 is half of 56 and makes a circle, and the "60%"
 * is measured against the column beside it, not the whole row.
 */
export function StatesPage() {
  // Taken from the theme, so the tinted spinners change along with it.
  const { colors } = useTheme();
  const act = () => showToast("Pressed");
  return (
    <ExamplePage>
      <Examples title="Loading" row>
        <OceanSpinner />
        <OceanSpinner size={36} color={colors.textTertiary} duration={3000} />
        <BubbleSpinner size={36} />
        <BubbleSpinner color={colors.textSecondary} />
        <Spinner size="large" />
        <Spinner />
      </Examples>
      <Examples title="Skeletons">
        <View style={{ flexDirection: "row", gap: spacing.md }}>
          <Skeleton width={56} height={56} borderRadius={28} />
          <View style={{ flex: 1, gap: spacing.sm, justifyContent: "center" }}>
            <Skeleton width="60%" />
            <Skeleton height={12} />
          </View>
        </View>
        <Skeleton height={96} borderRadius={16} />
      </Examples>
      <Examples title="Failed, in place">
        <ErrorState mode="banner" title="The list could not be refreshed" onRetry={act} />
        <ErrorState mode="banner" />
        <ErrorState mode="inline" title="加载失败" retryLabel="重试" onRetry={act} />
      </Examples>
      <Examples title="Failed, whole screen">
        <Frame>
          <ErrorState
            title="Load Failed"
            description="Check your network and try again."
            onRetry={act}
            onDismiss={act}
          />
        </Frame>
      </Examples>
      <Examples title="Empty">
        <Frame>
          <EmptyState
            title="No words yet"
            description="Tap a word in any article to keep it here."
            hint="Ten words a day are enough."
            actionLabel="Read an article"
            onAction={act}
          />
        </Frame>
        <Frame>
          <EmptyState
            mood="sleepy"
            title="Nothing to review"
            actionLabel="Come back tomorrow"
            actionVariant="link"
            onAction={act}
          />
        </Frame>
        <Frame>
          <EmptyState mood="dazed" title="No matches" />
        </Frame>
        <Frame>
          <EmptyState icon={BookOpen} title="No articles" />
        </Frame>
      </Examples>
    </ExamplePage>
  );
}
