/*
 * Opens bottom sheets and action sheets of several kinds from a page of buttons, and writes the
 * latest event in a line at the top. One state value says which sheet is visible, and closing
 * clears it. The sheets are siblings of the scrolling page inside a full-height view, so the one
 * rendered as a view isn't part of the scrolled content. Some callbacks also report to the line at
 * the top, which shows when they fire.
 */
import Headphones from "lucide-react-native/icons/headphones";
import Pencil from "lucide-react-native/icons/pencil";
import Trash from "lucide-react-native/icons/trash-2";
import { useState } from "react";
import { ScrollView, View } from "react-native";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { BottomActionSheet } from "@/ui/sheets/BottomActionSheet";
import { BottomSheet } from "@/ui/sheets/BottomSheet";

/**
 * Each name belongs to one button and one sheet below. A new name needs both, or its button would
 * open nothing.
 */
type Shown = "plain" | "form" | "long" | "sudden" | "view" | "actions" | "manyActions";

export function SheetsPage() {
  const { colors } = useTheme();
  // A single value, so opening one sheet means that no other is visible.
  const [shown, setShown] = useState<Shown>();
  // Holds only the newest event; an earlier one is overwritten, not added to a list.
  const [last, setLast] = useState("nothing yet");
  // Only takes visibility away. The sheets stay in the tree with visible set to false, which
  // leaves them room to animate out; "sudden" turns that off with animateClose.
  const close = () => setShown(undefined);
  // Returns a handler instead of acting at once. Calling log while rendering is therefore fine,
  // and the state changes only when the sheet calls the handler.
  const log = (event: string) => () => setLast(event);
  // Size and colour shared by the ordinary icons. The trash icon sets its own colour, to match an
  // action marked as danger.
  const icon = { size: 20, color: colors.textPrimary };
  return (
    <View style={{ flex: 1 }}>
      <ExamplePage>
        <Text size="sm" color="textSecondary" accessibilityLiveRegion="polite">
          Last: {last}
        </Text>
        <Examples title="Bottom sheets">
          <AppButton title="Plain sheet" variant="secondary" onPress={() => setShown("plain")} />
          <AppButton title="Sheet with a form" variant="secondary" onPress={() => setShown("form")} />
          <AppButton title="Sheet that scrolls" variant="secondary" onPress={() => setShown("long")} />
          <AppButton
            title="Sheet that leaves at once"
            variant="secondary"
            onPress={() => setShown("sudden")}
          />
          <AppButton title="Sheet inside the screen" variant="secondary" onPress={() => setShown("view")} />
        </Examples>
        <Examples title="Action sheets">
          <AppButton title="Actions" variant="secondary" onPress={() => setShown("actions")} />
          <AppButton title="Many actions" variant="secondary" onPress={() => setShown("manyActions")} />
        </Examples>
      </ExamplePage>

      <BottomSheet
        visible={shown === "plain"}
        title="Today's word"
        onClose={close}
        onDismiss={log("sheet dismissed")}
      >
        <View style={{ paddingHorizontal: spacing.lg, gap: spacing.md }}>
          <Text lineFactor={1.5}>A sheet takes the height of what it holds.</Text>
          <AppButton title="Got it" onPress={close} />
        </View>
      </BottomSheet>

      <BottomSheet visible={shown === "sudden"} animateClose={false} title="Gone at once" onClose={close}>
        <View style={{ paddingHorizontal: spacing.lg }}>
          <Text>Nothing is seen of its way out.</Text>
        </View>
      </BottomSheet>

      <BottomSheet visible={shown === "form"} title="New wordbook" avoidKeyboard onClose={close}>
        <View style={{ paddingHorizontal: spacing.lg, gap: spacing.md }}>
          <TextField label="Name" placeholder="Travel" />
          <AppButton title="Create" onPress={close} />
        </View>
      </BottomSheet>

      <BottomSheet
        visible={shown === "long"}
        title="Word list"
        backgroundColor={colors.surface}
        onClose={close}
      >
        <ScrollView contentContainerStyle={{ paddingHorizontal: spacing.lg, gap: spacing.md }}>
          {Array.from({ length: 40 }, (_, index) => `Word ${index + 1}`).map((word) => (
            <Text key={word}>{word}</Text>
          ))}
        </ScrollView>
      </BottomSheet>

      <BottomActionSheet
        visible={shown === "actions"}
        title="The old man and the sea"
        items={[
          { key: "listen", label: "Listening mode", icon: <Headphones {...icon} /> },
          { key: "edit", label: "Edit", icon: <Pencil {...icon} />, inactive: true },
          { key: "share", label: "Share", disabled: true },
          {
            key: "delete",
            label: "Delete",
            icon: <Trash size={20} color={colors.dangerText} />,
            danger: true,
          },
        ]}
        onSelect={(key) => {
          // Choosing "Listening mode" writes "chose listen", then close hides the sheet. When the
          // sheet reports onClosed, "actions closed" takes the place of that text. The sheet with
          // many actions passes close itself as onSelect, so a choice there leaves the line as it
          // was.
          setLast(`chose ${key}`);
          close();
        }}
        onClose={close}
        onClosed={log("actions closed")}
      />
      <BottomActionSheet
        visible={shown === "manyActions"}
        items={Array.from({ length: 30 }, (_, index) => ({ key: `${index}`, label: `Action ${index + 1}` }))}
        onSelect={close}
        onClose={close}
      />

      <BottomSheet renderAsView visible={shown === "view"} title="Inside the screen" onClose={close}>
        <View style={{ paddingHorizontal: spacing.lg }}>
          <Text>It belongs to the screen that shows it.</Text>
        </View>
      </BottomSheet>
    </View>
  );
}
