import { useRef, useState } from "react";
import { View } from "react-native";
import { dropPlace, movedTo } from "@/features/words/wordbook/manage/manageRow";
import { animateLayout } from "@/ui/animateLayout";
import { useAnimatedValue } from "@/ui/motion";
import type { ReviewExampleSource } from "./api";
import { SourceRow } from "./SourceRow";

interface SourceOrderProps {
  sources: ReviewExampleSource[];
  /** The page around must not scroll meanwhile. */
  onDragging: (isDragging: boolean) => void;
  onChange: (sources: ReviewExampleSource[]) => void;
}

const GAP = 6;
const USUAL_HEIGHT = 40;

/** The sources of examples, which can be dragged into another order. */
export function SourceOrder({ sources, onDragging, onChange }: SourceOrderProps) {
  const [dragged, setDragged] = useState<number | null>(null);
  const dragOffset = useAnimatedValue(0);
  const rowHeight = useRef(USUAL_HEIGHT);

  function move(from: number, to: number) {
    if (to === from) return;
    animateLayout();
    onChange(movedTo(sources, from, to));
  }

  return (
    <View style={{ gap: GAP }}>
      {sources.map(({ sourceName, displayName }, index) => (
        <SourceRow
          key={sourceName}
          displayName={displayName}
          index={index}
          count={sources.length}
          onStep={move}
          isDragged={dragged === index}
          dragOffset={dragOffset}
          onDragStart={(from) => {
            setDragged(from);
            onDragging(true);
          }}
          onDragMove={(distance) => dragOffset.setValue(distance)}
          onDragEnd={(from, distance) =>
            move(from, dropPlace(from, distance, rowHeight.current + GAP, sources.length))
          }
          onDragFinalize={() => {
            dragOffset.setValue(0);
            setDragged(null);
            onDragging(false);
          }}
          onMeasureStep={(height) => {
            rowHeight.current = height;
          }}
        />
      ))}
    </View>
  );
}
