/*
 * Turns one translated message into plain strings and pressable links, which the caller has to
 * place inside a `Text`.
 */
import { useNavigation } from "@react-navigation/native";
import type { StyleProp, TextStyle } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { Text } from "@/ui/controls/Text";

/**
 * The keys are the placeholders as they stand in the messages, braces included. A new one must
 * also be added to the split pattern below.
 */
const LINKS = {
  "{terms}": { title: "auth_consent_terms", doc: "user-policy" },
  "{privacy}": { title: "auth_consent_privacy", doc: "privacy-policy" },
} as const;

interface ConsentTextProps {
  message: "auth_consent_line" | "auth_consent_hint";
  linkStyle: StyleProp<TextStyle>;
}

/** A sentence with links to the two documents, wherever the language puts them. */
export function ConsentText({ message, linkStyle }: ConsentTextProps) {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  // The message is fetched without values, so its placeholders remain. The capturing group makes
  // `split` keep them: "See {terms} and {privacy}." becomes "See ", "{terms}", " and ",
  // "{privacy}", ".".
  return t(message)
    .split(/(\{terms\}|\{privacy\})/)
    .map((part) => {
      const link = LINKS[part as keyof typeof LINKS];
      if (!link) return part;
      // The placeholder serves as the key, so a message may hold each of them once.
      return (
        <Text
          key={part}
          accessibilityRole="link"
          onPress={() => navigate("LegalDoc", { doc: link.doc })}
          style={linkStyle}
        >
          {t(link.title)}
        </Text>
      );
    });
}
