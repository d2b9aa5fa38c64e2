import { View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { SHEET_LIP_HEIGHT, SHEET_LIP_RADIUS } from "@/theme/tokens";

/** Along the bottom edge of a hero: what follows looks like a sheet that rises over it. */
export function SheetLip() {
  const { colors } = useTheme();
  return (
    <View
      style={{
        position: "absolute",
        right: 0,
        // On screens where points are no whole pixels, a hairline of the hero would show below.
        bottom: -1,
        left: 0,
        height: SHEET_LIP_HEIGHT + 1,
        borderTopLeftRadius: SHEET_LIP_RADIUS,
        borderTopRightRadius: SHEET_LIP_RADIUS,
        backgroundColor: colors.background,
        pointerEvents: "none",
      }}
    />
  );
}
