/** Some shows arrive under their slug: "harbor-lights" reads "Harbor Lights". A title with capitals is one already. */
export function humanizeTitle(title: string | null | undefined): string {
  const trimmed = title?.trim() ?? "";
  if (!/[-_]/.test(trimmed) || trimmed !== trimmed.toLowerCase()) return trimmed;
  return trimmed
    .split(/[-_]+/)
    .filter(Boolean)
    .map(([first = "", ...rest]) => first.toUpperCase() + rest.join(""))
    .join(" ");
}
