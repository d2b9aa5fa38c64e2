import { View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { Skeleton } from "@/ui/controls/Skeleton";

interface DuoCardSkeletonProps {
  color: "cardRecentBg" | "cardRecommendBg";
  isStill?: boolean;
}

/** Stands in the place of the daily pick. */
export const TodayPickCardCompactSkeleton = () => <DuoCardSkeleton color="cardRecommendBg" />;

/** Stands in the place of one of the two cards side by side. */
export function DuoCardSkeleton({ color, isStill }: DuoCardSkeletonProps) {
  const { colors } = useTheme();
  const bar = { borderRadius: 6, isStill };
  return (
    <View aria-hidden style={HALF}>
      <View style={[CARD, { backgroundColor: colors[color] }]}>
        <Skeleton {...bar} width={64} height={15} />
        <Skeleton {...bar} width="92%" height={14} style={{ marginTop: 12 }} />
        <Skeleton {...bar} width="70%" height={14} style={{ marginTop: 6 }} />
        <View style={{ flex: 1, minHeight: 8 }} />
        <Skeleton {...bar} width={72} height={12} />
      </View>
    </View>
  );
}

/** With a padding of its own it would take more than that from the card beside it. */
const HALF = { flex: 1 } as const;
const CARD = { flex: 1, minHeight: 150, padding: 14, borderRadius: 20 } as const;
