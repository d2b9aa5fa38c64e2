import { memo } from "react";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { WordLookupCard, type WordLookupCardProps } from "./WordLookupCard";

interface TranslationModalProps extends WordLookupCardProps {
  visible: boolean;
  /** Tells where in the window the card's upper edge comes to rest. */
  onPlace?: (top: number) => void;
}

/** The card of a tapped word, on a sheet. */
export function TranslationModal({ visible, onPlace, ...card }: TranslationModalProps) {
  const { colors } = useTheme();
  return (
    <BottomSheet
      visible={visible}
      label={card.word}
      showHandle={false}
      // The sentence above the card is still being read.
      backdropOpacity={0.2}
      onPlace={onPlace}
      backgroundColor={colors.surface}
      maxWidth={LAYOUT_MAX_WIDTHS.sheetPopup}
      onClose={card.onClose}
    >
      <LastingCard isOpen={visible} {...card} />
    </BottomSheet>
  );
}

/** While the sheet leaves, the card stays as it was: its screen has let go of the word by then. */
const LastingCard = memo(
  ({ isOpen, ...card }: WordLookupCardProps & { isOpen: boolean }) => <WordLookupCard {...card} />,
  (_before, { isOpen }) => !isOpen,
);
