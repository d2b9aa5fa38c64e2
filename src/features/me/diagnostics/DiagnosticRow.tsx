import { useState } from "react";
import type { DiagnosticEntry } from "@/services/diagnostics/log";
import { lightColors, type ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { LogRow } from "@/ui/LogRow";

/** One entry of the log; a tap opens and closes its data. */
export function DiagnosticRow({ entry }: { entry: DiagnosticEntry }) {
  const [isOpen, setIsOpen] = useState(false);
  const { colors } = useTheme();
  return (
    <LogRow
      badge={entry.category}
      badgeColors={badgeColors(entry.level, colors)}
      at={Date.parse(entry.ts)}
      title={entry.event}
      isOpen={isOpen}
      onPress={() => setIsOpen(!isOpen)}
      detail={isOpen && entry.data !== undefined ? JSON.stringify(entry.data, null, 2) : undefined}
    />
  );
}

function badgeColors(level: DiagnosticEntry["level"], colors: ThemeColors) {
  if (level === "error") return { fill: colors.danger, ink: colors.surface };
  // The warning colour is a light one in both themes.
  if (level === "warn") return { fill: colors.warning, ink: lightColors.textPrimary };
  return { fill: colors.accent, ink: colors.surface };
}
