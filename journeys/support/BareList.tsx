import { FlatList, Pressable, Text } from "react-native";

const ROWS = Array.from({ length: 300 }, (_, index) => `Article ${index + 1}`);

/** A long list with next to nothing in its rows. */
export function BareList() {
  return (
    <FlatList
      data={ROWS}
      keyExtractor={(title) => title}
      renderItem={({ item }) => (
        <Pressable role="button" style={{ height: 130 }}>
          <Text>{item}</Text>
          <Text>We went to the lake and had a picnic there, and my sister made the tea.</Text>
        </Pressable>
      )}
    />
  );
}
