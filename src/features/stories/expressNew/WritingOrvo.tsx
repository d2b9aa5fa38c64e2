import { useState } from "react";
import { View } from "react-native";
import { WrittenLine } from "@/features/stories/express/WrittenLine";

const MARGIN = 12;

interface WritingOrvoProps {
  size: number;
  /** He is writing elsewhere. */
  isAway: boolean;
}

/** Orvo waits with his pencil where there is room for him. He leaves when the learner's words or the keyboard need it. */
export function WritingOrvo({ size, isAway }: WritingOrvoProps) {
  const [room, setRoom] = useState(0);
  return (
    <View
      onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
      style={{ flexGrow: 1, flexShrink: 1, flexBasis: 0, pointerEvents: "none" }}
    >
      {room >= size + MARGIN && !isAway ? (
        <WrittenLine size={size} style={{ position: "absolute", left: 0, right: 0, bottom: 0 }} />
      ) : null}
    </View>
  );
}
