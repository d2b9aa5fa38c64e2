/** A piece of a text: a word, or what stands between two of them. */
export interface ArticleToken {
  token: string;
  isWord: boolean;
}

const SEPARATOR = /(\s+|[.,!?;:()"¡¿。！？…．「」“”])/;
/** Words may hold apostrophes and hyphens, each between two letters or digits: "rock'n'roll", "e-mail", "3D". */
const WORD = /^[A-Za-z0-9À-ÖØ-öø-ÿ]+(?:['’-][A-Za-z0-9À-ÖØ-öø-ÿ]+)*$/;
const NUMBER = /^[0-9'’-]+$/;

/** The language makes no difference so far. */
export function isArticleWordToken(token: string, _learningLanguage?: string): boolean {
  return WORD.test(token) && !NUMBER.test(token);
}

/** Cuts a text into words and what stands between them. Together the tokens are the text again; some are empty. */
export function tokenizeArticleContent(content: string, learningLanguage?: string): ArticleToken[] {
  return content
    .split(SEPARATOR)
    .map((token) => ({ token, isWord: isArticleWordToken(token, learningLanguage) }));
}
