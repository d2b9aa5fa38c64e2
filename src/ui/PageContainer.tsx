import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { SCREEN_PADDING_H } from "@/theme/tokens";

interface PageContainerProps {
  children?: ReactNode;
  maxWidth?: number;
  /** Adds the screen's horizontal padding inside the container. */
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * Keeps a page's content in a centred column on tablets. On phones without `inset` the children lie in the parent's
 * own layout, so a gap belongs to both. What is typed and focused outlives a turn of the device.
 */
export function PageContainer({
  children,
  maxWidth = LAYOUT_MAX_WIDTHS.generic,
  inset = false,
  style,
}: PageContainerProps) {
  const { isPhone } = useDeviceClass();
  if (isPhone && !inset) return <View style={{ display: "contents" }}>{children}</View>;

  const padding = inset ? SCREEN_PADDING_H : 0;
  const column: ViewStyle | undefined = isPhone
    ? undefined
    : { width: "100%", alignSelf: "center", maxWidth: maxWidth + 2 * padding };
  return <View style={[column, inset && { paddingHorizontal: padding }, style]}>{children}</View>;
}
