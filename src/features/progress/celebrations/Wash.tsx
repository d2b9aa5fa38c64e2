import { View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";

/** Warm light from above, which fades in even steps over a share of the height. */
export function Wash({ share, bands }: { share: number; bands: number }) {
  const { colors } = useTheme();
  return (
    <View
      style={{
        position: "absolute",
        top: 0,
        left: 0,
        right: 0,
        height: `${100 * share}%`,
        pointerEvents: "none",
      }}
    >
      {Array.from({ length: bands }, (_, band) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: the bands never change places
          key={band}
          style={{ flex: 1, backgroundColor: colors.warningSubtle, opacity: 1 - band / bands }}
        />
      ))}
    </View>
  );
}
