import { View } from "react-native";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { cefrColor } from "./reviewLexicon";

/** The level of a lexicon. */
export const BandPill = ({ band }: { band: string }) => (
  <View style={{ paddingHorizontal: 6, borderRadius: radius.xs, backgroundColor: `${cefrColor(band)}1F` }}>
    <Text size="xs" weight="bold" style={{ color: cefrColor(band) }}>
      {band.toUpperCase()}
    </Text>
  </View>
);
