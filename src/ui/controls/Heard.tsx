import { StyleSheet } from "react-native";
import { Text } from "./Text";

/** What eyes see by a place or a colour, for those who listen. */
export const Heard = ({ children }: { children: string }) => <Text style={styles.unseen}>{children}</Text>;

const styles = StyleSheet.create({
  // Screen readers pass over what is fully transparent.
  unseen: { position: "absolute", width: 1, height: 1, overflow: "hidden", color: "transparent" },
});
