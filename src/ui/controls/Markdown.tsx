import MarkdownIt, { type Token } from "markdown-it";
import cjkFriendly from "markdown-it-cjk-friendly";
import { type ReactNode, useState } from "react";
import { StyleSheet, Text, type TextStyle, View, type ViewStyle } from "react-native";
import { openUrl } from "@/platform/outside/links";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";

/** Bold marks also count beside Chinese punctuation. */
const createParser = () => new MarkdownIt({ typographer: true }).use(cjkFriendly);

/** Some texts are written by strangers: a tap on a word must not call somebody, open an app, or sign somebody in. */
const OPENABLE = /^(https:\/\/|mailto:)/i;

/** By the names of the marks; "text" is what all others add to. */
export type MarkdownLook = Partial<Record<TextPart, TextStyle> & Record<BoxPart, ViewStyle>>;

interface MarkdownProps {
  text: string;
  /** What looks different here. */
  look?: MarkdownLook;
  /** Links are mere text, and pictures are left out. */
  plain?: boolean;
  /** What `spokenIn` gives for one of its paragraphs, where they may not be in the interface's language. */
  spoken?: (paragraph: string) => object;
}

/** A text in Markdown, drawn with the app's own controls. HTML in it stays text. */
export function Markdown({ text, look, plain = false, spoken }: MarkdownProps) {
  const styles: Styles = { ...useThemedStyles(createStyles), ...look, plain, spoken };
  const [parser] = useState(createParser);
  return <View style={styles.page}>{draw(nest(parser.parse(text, {})), styles)}</View>;
}

interface Element {
  token: Token;
  inside: Element[];
}

/** The parser gives a flat list with opening and closing marks. */
function nest(tokens: Token[]): Element[] {
  const top: Element[] = [];
  const open = [top];
  for (const token of tokens) {
    if (token.nesting === -1) {
      open.pop();
      continue;
    }
    const element = { token, inside: nest(token.children ?? []) };
    open.at(-1)?.push(element);
    if (token.nesting === 1) open.push(element.inside);
  }
  return top;
}

type BoxPart = "page" | "list" | "item" | "itemContent" | "quote" | "rule" | "table" | "row" | "cell";
type TextPart = Exclude<keyof ReturnType<typeof createStyles>, BoxPart>;
type Styles = Record<TextPart, TextStyle> &
  Record<BoxPart, ViewStyle> &
  Pick<MarkdownProps, "plain" | "spoken">;

const draw = (elements: Element[], styles: Styles): ReactNode[] =>
  // A text is drawn whole: the place of an element is all it is known by.
  elements.map((element, index) => drawElement(element, index, styles));

function drawElement({ token, inside }: Element, key: number, styles: Styles): ReactNode {
  const content = draw(inside, styles);
  const spoken = styles.spoken?.(inside[0]?.token.content ?? "");
  switch (token.tag) {
    case "h1":
    case "h2":
    case "h3":
    case "h4":
    case "h5":
    case "h6":
      return (
        <Text
          {...spoken}
          key={key}
          role="heading"
          aria-level={Number(token.tag[1])}
          style={[styles.text, styles[token.tag === "h5" || token.tag === "h6" ? "h4" : token.tag]]}
        >
          {content}
        </Text>
      );
    case "p":
      return (
        <Text {...spoken} key={key} style={styles.text}>
          {content}
        </Text>
      );
    case "ul":
    case "ol":
      return (
        <View key={key} role="list" style={styles.list}>
          {inside.map((item, index) => (
            <View key={item.token.map?.[0]} role="listitem" style={styles.item}>
              <Text style={[styles.text, styles.marker]}>
                {token.tag === "ul" ? "•" : `${Number(token.attrGet("start") ?? 1) + index}.`}
              </Text>
              <View style={styles.itemContent}>{draw(item.inside, styles)}</View>
            </View>
          ))}
        </View>
      );
    case "blockquote":
      return (
        <View key={key} style={styles.quote}>
          {content}
        </View>
      );
    case "hr":
      return <View key={key} style={styles.rule} />;
    case "table":
      return (
        <View key={key} style={styles.table}>
          {content}
        </View>
      );
    case "tr":
      return (
        <View key={key} style={styles.row}>
          {content}
        </View>
      );
    case "th":
    case "td":
      return (
        <View key={key} style={styles.cell}>
          <Text {...spoken} style={[styles.cellText, token.tag === "th" && styles.strong]}>
            {content}
          </Text>
        </View>
      );
    case "strong":
    case "em":
    case "s":
      return (
        <Text key={key} style={styles[token.tag]}>
          {content}
        </Text>
      );
    case "img":
      return styles.plain ? null : content;
    case "a": {
      const address = String(token.attrGet("href"));
      if (styles.plain || !OPENABLE.test(address)) return content;
      return (
        <Text key={key} accessibilityRole="link" onPress={() => void openUrl(address)} style={styles.link}>
          {content}
        </Text>
      );
    }
    case "code":
      return (
        <Text key={key} style={token.block ? styles.codeBlock : styles.code}>
          {token.content.trimEnd()}
        </Text>
      );
    case "br":
      return token.type === "hardbreak" ? "\n" : " ";
    default:
      return inside.length > 0 ? content : token.content;
  }
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { gap: 12 },
    text: { fontSize: 15, lineHeight: 24, color: colors.textPrimary },
    h1: { marginTop: spacing.md, fontSize: 20, lineHeight: 28, fontWeight: "700" },
    h2: { marginTop: spacing.md, fontSize: 18, lineHeight: 26, fontWeight: "700" },
    h3: { marginTop: spacing.xs, fontSize: 16, lineHeight: 24, fontWeight: "600" },
    h4: { fontSize: 15, lineHeight: 24, fontWeight: "600" },
    strong: { fontWeight: "700" },
    em: { fontStyle: "italic" },
    s: { textDecorationLine: "line-through" },
    link: { color: colors.accent, textDecorationLine: "underline" },
    code: { fontFamily: typography.fontFamily.code, backgroundColor: colors.controlFill },
    codeBlock: {
      padding: 12,
      borderRadius: radius.sm,
      fontFamily: typography.fontFamily.code,
      fontSize: 13,
      lineHeight: 20,
      color: colors.textPrimary,
      backgroundColor: colors.controlFill,
    },
    list: { gap: spacing.sm },
    item: { flexDirection: "row" },
    marker: { width: 24, color: colors.textSecondary },
    itemContent: { flex: 1, gap: spacing.sm },
    quote: {
      gap: spacing.sm,
      padding: 12,
      borderLeftWidth: 3,
      borderLeftColor: colors.border,
      backgroundColor: colors.surface,
    },
    rule: { height: StyleSheet.hairlineWidth, marginVertical: spacing.sm, backgroundColor: colors.border },
    table: { borderTopWidth: 1, borderLeftWidth: 1, borderColor: colors.border },
    row: { flexDirection: "row" },
    cell: {
      flex: 1,
      padding: spacing.sm,
      borderRightWidth: 1,
      borderBottomWidth: 1,
      borderColor: colors.border,
    },
    cellText: { fontSize: 14, lineHeight: 21, color: colors.textPrimary },
  });
