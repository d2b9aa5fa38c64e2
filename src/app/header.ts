import type { NativeStackNavigationOptions } from "@react-navigation/native-stack";
import { HeaderBack } from "./HeaderBack";

export const header = (title: string): NativeStackNavigationOptions => ({
  headerShown: true,
  headerBackButtonDisplayMode: "minimal",
  headerLeft: HeaderBack,
  title,
});
