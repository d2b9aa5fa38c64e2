/*
 * Offers the seasons of a show in an inline dropdown, turning each number into a string for the
 * option and back into a number on selection.
 */
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { InlineDropdown } from "@/ui/sheets/InlineDropdown";

interface SeasonDropdownProps {
  /**
   * Shown in the order given; the numbers should be distinct, since each serves as its option's
   * value.
   */
  seasons: number[];
  season: number;
  onSelect: (season: number) => void;
}

export function SeasonDropdown({ seasons, season, onSelect }: SeasonDropdownProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <InlineDropdown
      label={t("drama_season_n", { n: season })}
      hideLabel
      options={seasons.map((n) => ({ value: String(n), label: t("drama_season_n", { n }) }))}
      value={String(season)}
      onSelect={(value) => onSelect(Number(value))}
      triggerStyle={{ backgroundColor: colors.surface }}
    />
  );
}
