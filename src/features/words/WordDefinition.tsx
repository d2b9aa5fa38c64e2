import { type TextStyle, View } from "react-native";
import { typography } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { joinMeanings, parseDefinition } from "./definition";

interface WordDefinitionProps {
  definition: string | null | undefined;
  /** Only a single line is centred. */
  centered?: boolean;
  /** The meanings are what the reader is here for. */
  emphasis?: boolean;
  compact?: boolean;
  large?: boolean;
}

/** A line for each part of speech. */
export function WordDefinition({
  definition,
  centered = false,
  emphasis = false,
  compact = false,
  large = false,
}: WordDefinitionProps) {
  const lines = parseDefinition(definition);
  if (lines.length === 0) return null;
  const size = large ? sizes.large : compact ? sizes.compact : sizes.normal;
  const align = centered && lines.length === 1 ? "center" : undefined;
  return (
    <View style={{ gap: 4 }}>
      {lines.map(({ pos, meanings }, index) => (
        <Text
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines have no identity but their order
          key={index}
          align={align}
          color={emphasis ? "textPrimary" : "textSecondary"}
          style={size.meanings}
        >
          {pos ? <Text color="textSecondary" style={size.tag}>{`${pos} `}</Text> : null}
          {joinMeanings(meanings)}
        </Text>
      ))}
    </View>
  );
}

const sizes = {
  normal: {
    meanings: { fontSize: 15, lineHeight: 23 },
    tag: { fontSize: 12, fontFamily: typography.fontFamily.code },
  },
  compact: { meanings: { fontSize: 16, lineHeight: 24 }, tag: { fontSize: 14 } },
  large: {
    meanings: { fontSize: 19, lineHeight: 30 },
    tag: { fontSize: 13, fontFamily: typography.fontFamily.code },
  },
} satisfies Record<string, { meanings: TextStyle; tag: TextStyle }>;
