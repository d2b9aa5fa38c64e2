/*
 * Shows settings rows, selects that open a sheet, and dropdowns that open in place. The rows and
 * pickers are controlled: they draw the value they are given and report a choice, and the page's
 * state feeds it back. Several pickers share one language, so a choice in one shows in the others
 * at once. The rest have a fixed value, to show an empty or a locked picker.
 */
import BookOpen from "lucide-react-native/icons/book-open";
import Headphones from "lucide-react-native/icons/headphones";
import { useState } from "react";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTheme } from "@/theme/ThemeProvider";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";
import { BottomSheetSelect } from "@/ui/sheets/BottomSheetSelect";
import { InlineDropdown } from "@/ui/sheets/InlineDropdown";
import type { SelectOption } from "@/ui/sheets/selectOption";

/**
 * Twelve options, enough to try a long list. The first three have codes as values and cover a
 * plain, a described and a disabled entry. The other nine use the label itself as the value, so
 * labels must stay distinct.
 */
const languages: SelectOption[] = [
  { value: "en", label: "English" },
  { value: "zh", label: "简体中文", description: "The interface and all explanations" },
  { value: "fr", label: "Français", disabled: true, description: "Not available yet" },
  ...["Deutsch", "Español", "Italiano", "日本語", "한국어", "Português", "Русский", "ไทย", "Tiếng Việt"].map(
    (label) => ({ value: label, label }),
  ),
];

export function RowsPage() {
  const { colors } = useTheme();
  // "Delete account" sets this to false as well. The reminder switch going off is the visible sign
  // that the row was pressed, and nothing is deleted.
  const [isOn, setIsOn] = useState(true);
  const [language, setLanguage] = useState("zh");
  // Empty matches none of the modes, so the dropdown starts with its placeholder.
  const [mode, setMode] = useState("");
  // Built inside the component because the icons need the theme's colours, which only a hook can
  // give. The list is therefore new on each render.
  const modes: SelectOption[] = [
    { value: "read", label: "Reading", icon: <BookOpen size={16} color={colors.accentDark} /> },
    {
      value: "listen",
      label: "Listening",
      description: "The text stays hidden",
      icon: <Headphones size={16} color={colors.accentDark} />,
    },
    { value: "talk", label: "Talking", disabled: true },
  ];
  return (
    <ExamplePage>
      <Examples title="Settings" list>
        <SettingsItem
          title="Daily reminder"
          description="At the time you learn best"
          rightElement={<Switch label="Daily reminder" value={isOn} onValueChange={setIsOn} />}
        />
        <SettingsItem
          title="Version"
          showDivider
          rightElement={
            <Text size="sm" color="textSecondary">
              1.0.0
            </Text>
          }
        />
        <SettingsItem
          title="Delete account"
          titleStyle={{ color: colors.danger }}
          showDivider
          onPress={() => setIsOn(false)}
        />
        <SettingsItem
          title="Interface language"
          showDivider
          footer={
            <BottomSheetSelect
              label="Interface language"
              hideLabel
              options={languages}
              value={language}
              onSelect={setLanguage}
            />
          }
        />
      </Examples>

      <Examples title="Selects with a sheet">
        <BottomSheetSelect
          label="I speak"
          options={languages}
          value={language}
          onSelect={setLanguage}
          helperText="Meanings are shown in this language."
        />
        <BottomSheetSelect
          label="I learn"
          options={languages}
          value=""
          placeholder="Choose a language"
          onSelect={setLanguage}
        />
        <BottomSheetSelect label="Locked" options={languages} value="en" disabled onSelect={setLanguage} />
        <BottomSheetSelect
          label="Explanations"
          variant="inline"
          inlineLabel="Explanations"
          options={languages}
          value={language}
          onSelect={setLanguage}
        />
      </Examples>

      <Examples title="Inline dropdowns">
        <InlineDropdown
          label="Mode"
          options={modes}
          value={mode}
          placeholder="Pick a mode"
          onSelect={setMode}
        />
        <InlineDropdown label="Locked mode" options={modes} value="read" disabled onSelect={setMode} />
        <InlineDropdown
          label="Near the bottom"
          options={languages}
          value={language}
          onSelect={setLanguage}
          triggerOpenStyle={{ borderColor: colors.accent }}
        />
      </Examples>
    </ExamplePage>
  );
}
