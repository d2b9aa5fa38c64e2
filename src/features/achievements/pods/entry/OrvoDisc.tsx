/*
 * Sets the mascot in a disc of the theme's accent colours at half the disc's size: 96 gives a
 * drawing of 48.
 */
import { Disc } from "@/features/achievements/Disc";
import { Orvo } from "@/features/achievements/pods/emblemDrawings";
import { useTheme } from "@/theme/ThemeProvider";

export function OrvoDisc({ size }: { size: number }) {
  const { colors } = useTheme();
  return (
    <Disc size={size} color={colors.accentSubtle}>
      <Orvo size={size / 2} color={colors.accentDark} />
    </Disc>
  );
}
