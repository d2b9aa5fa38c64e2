/*
 * Shows a bottom drawer in three ways: tall with a stack of pages, hugging its content, and drawn
 * as a view inside the screen. The first two are one drawer with a different flag and share the
 * page stack. The page owns that stack: the drawer asks for a pop, and the state here decides what
 * it shows next.
 */
import { useState } from "react";
import { View } from "react-native";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { BottomSheetDrawer, type DrawerPage } from "@/ui/sheets/BottomSheetDrawer";

type Shown = "tall" | "hugging" | "view";

export function DrawersPage() {
  const { colors } = useTheme();
  const [shown, setShown] = useState<Shown>();
  const [pages, setPages] = useState<DrawerPage[]>([]);
  // The stack is emptied along with the choice. Otherwise a drawer closed on "Page 2" would open
  // there again.
  const close = () => {
    setShown(undefined);
    setPages([]);
  };
  // The key comes from the depth. Pages leave only from the end, so keys stay unique: after pages
  // 1 and 2, a pop and a push give "page 2" again.
  const push = () => {
    const depth = pages.length + 1;
    setPages([...pages, { key: `page ${depth}`, title: `Page ${depth}` }]);
  };
  // Used for the first content and for pushed pages alike, so each page can push another.
  const content = (text: string) => (
    <View style={{ padding: spacing.lg, gap: spacing.md }}>
      <Text lineFactor={1.5}>{text}</Text>
      <AppButton title="Push a page" onPress={push} />
    </View>
  );
  return (
    <View style={{ flex: 1 }}>
      <ExamplePage>
        <Examples title="Drawers">
          <AppButton title="Drawer with pages" variant="secondary" onPress={() => setShown("tall")} />
          <AppButton
            title="Drawer that hugs its content"
            variant="secondary"
            onPress={() => setShown("hugging")}
          />
          <AppButton title="Drawer inside the screen" variant="secondary" onPress={() => setShown("view")} />
        </Examples>
      </ExamplePage>

      <BottomSheetDrawer
        visible={shown === "tall" || shown === "hugging"}
        hugContent={shown === "hugging"}
        title="Choose your tutor"
        surfaceColor={colors.surface}
        onClose={close}
        pageStack={pages}
        renderPage={(page) => content(`This is ${page.title}.`)}
        onPopPage={() => setPages(pages.slice(0, -1))}
      >
        {content("The first content of the drawer stays below the pages that are pushed.")}
      </BottomSheetDrawer>

      <BottomSheetDrawer
        renderAsView
        visible={shown === "view"}
        title="About me"
        actions={
          <Text size="sm" weight="semibold" color="accent">
            Save
          </Text>
        }
        onClose={close}
      >
        <View style={{ padding: spacing.lg }}>
          <Text>It belongs to the screen that shows it.</Text>
        </View>
      </BottomSheetDrawer>
    </View>
  );
}
