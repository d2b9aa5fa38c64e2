/*
 * Lays out the app's own drawings in three rows, so that their sizes, colours and variants can be
 * compared side by side. It keeps no state. Several drawings appear both with a given size and
 * without one, which shows the component's default next to a chosen size.
 */
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTheme } from "@/theme/ThemeProvider";
import { LogoMark } from "@/ui/drawings/LogoMark";
import { NauticalMileIcon } from "@/ui/drawings/NauticalMileIcon";
import { OrvoIcon } from "@/ui/drawings/OrvoIcon";
import { OrvoMascot } from "@/ui/drawings/OrvoMascot";
import { SharkFinIcon } from "@/ui/drawings/SharkFinIcon";
import { Wordmark } from "@/ui/drawings/Wordmark";

export function DrawingsPage() {
  // Colours come from the theme, so these samples follow a change of theme. Drawings without a
  // colour prop use whatever their component sets.
  const { colors } = useTheme();
  return (
    <ExamplePage>
      <Examples title="Name and mark" row>
        <LogoMark size={72} />
        <Wordmark width={184} />
        <LogoMark />
        <Wordmark />
      </Examples>
      <Examples title="Mascot" row>
        <OrvoMascot />
        <OrvoMascot mood="dazed" color={colors.textTertiary} />
        <OrvoMascot mood="sleepy" color={colors.textSecondary} />
        <OrvoMascot size={48} />
      </Examples>
      <Examples title="Small signs" row>
        <OrvoIcon size={48} color={colors.accent} variant="fill" />
        <OrvoIcon size={48} color={colors.textSecondary} />
        <OrvoIcon color={colors.accent} variant="fill" />
        <OrvoIcon color={colors.textSecondary} />
        <NauticalMileIcon size={48} color={colors.infoText} />
        <NauticalMileIcon size={14} color={colors.infoText} />
        <SharkFinIcon size={48} color={colors.warning} />
        <SharkFinIcon size={48} color={colors.textTertiary} variant="line" />
        <SharkFinIcon size={14} color={colors.warning} />
        <SharkFinIcon size={14} color={colors.textTertiary} variant="line" />
      </Examples>
    </ExamplePage>
  );
}
