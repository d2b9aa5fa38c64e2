import { View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { Spinner } from "./Spinner";

/** Stands in for a screen whose code or first data is on its way. */
export function ScreenLoading() {
  const { colors } = useTheme();
  return (
    <View
      style={{ flex: 1, alignItems: "center", justifyContent: "center", backgroundColor: colors.background }}
    >
      <Spinner size="large" />
    </View>
  );
}
