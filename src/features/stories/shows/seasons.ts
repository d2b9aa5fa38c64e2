interface OfSeason {
  season?: number;
}

/** What stands in no season belongs to the first. */
const seasonOf = ({ season = 1 }: OfSeason) => season;

/** The seasons of a show, the one on show, and its episodes. */
export function resolveSeasons<Episode extends OfSeason>(episodes: Episode[], chosen: number | null) {
  const seasons = [...new Set(episodes.map(seasonOf))].sort((one, other) => one - other);
  const season = seasons.find((one) => one === chosen) ?? seasons[0] ?? 1;
  const hasSeveral = seasons.length > 1;
  return {
    seasons,
    season,
    hasSeveral,
    shown: hasSeveral ? episodes.filter((episode) => seasonOf(episode) === season) : episodes,
  };
}
