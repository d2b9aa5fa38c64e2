export interface Bilingual {
  english: string;
  chinese: string;
}

/** Content in which `titleZh` stands beside `title`, with only one of the two under the plain name. */
export function inOneLanguage<T>(content: T, isChinese: boolean): T {
  if (Array.isArray(content)) return content.map((item) => inOneLanguage(item, isChinese)) as T;
  if (typeof content !== "object" || content === null) return content;
  const fields = content as Record<string, unknown>;
  const kept = Object.keys(fields).filter((name) => !name.endsWith("Zh"));
  return Object.fromEntries(
    kept.map((name) => [name, inOneLanguage((isChinese && fields[`${name}Zh`]) || fields[name], isChinese)]),
  ) as T;
}
