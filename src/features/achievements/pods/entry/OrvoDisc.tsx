import { View } from "react-native";
import { Orvo } from "@/features/achievements/pods/emblemDrawings";
import { useTheme } from "@/theme/ThemeProvider";

export function OrvoDisc({ size }: { size: number }) {
  const { colors } = useTheme();
  return (
    <View
      aria-hidden
      style={{
        width: size,
        height: size,
        alignItems: "center",
        justifyContent: "center",
        borderRadius: size / 2,
        backgroundColor: colors.accentSubtle,
      }}
    >
      <Orvo size={size / 2} color={colors.accentDark} />
    </View>
  );
}
