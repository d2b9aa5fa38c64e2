/*
 * Shows the plainest controls side by side: text in its sizes and colours, buttons in their
 * variants, touchable icons and switches. A few of them share state, so that pressing one can be
 * seen to change another. Buttons without a handler are there for their looks.
 */
import Bookmark from "lucide-react-native/icons/bookmark";
import Ellipsis from "lucide-react-native/icons/ellipsis";
import Play from "lucide-react-native/icons/play";
import Sparkles from "lucide-react-native/icons/sparkles";
import { useState } from "react";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTheme } from "@/theme/ThemeProvider";
import { AppButton } from "@/ui/controls/AppButton";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";

export function BasicsPage() {
  // Icons do not take their colour from the theme by themselves, so it is passed to each: the
  // inverse text colour on the filled button, the primary one on the small controls.
  const { colors } = useTheme();
  // One value drives two switches: "Reminders" shows it and "Sounds" shows its opposite. Turning
  // "Sounds" on sets it to false, so "Reminders" goes off. "Unavailable" is fixed at on and does
  // not follow it.
  const [isOn, setIsOn] = useState(true);
  // Set by pressing "Save" and by nothing else, so the button stays at "Saving" until the page is
  // mounted anew.
  const [isLoading, setIsLoading] = useState(false);
  // Counted by the first button and by the first "Generate" bar together: one press on each makes
  // "Pressed 2 times".
  const [presses, setPresses] = useState(0);
  // The two buttons "In a row" have `flex: 1` to share the width evenly. Without it each would be
  // as wide as its content, since the row lets its children wrap.
  return (
    <ExamplePage>
      <Examples title="Text">
        <Text size="xxl" weight="bold">
          Learn a little every day
        </Text>
        <Text size="lg" weight="semibold">
          每天学一点 Words in context
        </Text>
        <Text lineFactor={1.5}>
          Running text in the main colour, long enough for a second line on a phone, with 中文 in between.
        </Text>
        <Text size="sm" color="textSecondary">
          A secondary line
        </Text>
        <Text size="xs" color="textTertiary">
          A quiet hint
        </Text>
      </Examples>

      <Examples title="Buttons">
        <AppButton title={`Pressed ${presses} times`} onPress={() => setPresses(presses + 1)} />
        <AppButton title="Secondary" variant="secondary" />
        <AppButton title="Danger" variant="danger" />
        <AppButton title="Muted" variant="muted" />
        <AppButton title="Ghost" variant="ghost" />
        <AppButton
          title="Start the lesson"
          subtitle="10 minutes"
          leftIcon={<Play size={18} color={colors.textInverse} />}
        />
        <AppButton
          title={isLoading ? "Saving" : "Save"}
          loading={isLoading}
          onPress={() => setIsLoading(true)}
        />
        <AppButton title="Disabled" disabled />
        <PrimaryBar title="Generate" icon={Sparkles} onPress={() => setPresses(presses + 1)} />
        <PrimaryBar title="Generate" icon={Sparkles} disabled onPress={() => {}} />
      </Examples>

      <Examples title="In a row" row>
        <AppButton title="Later" variant="secondary" style={{ flex: 1 }} />
        <AppButton title="继续" style={{ flex: 1 }} />
      </Examples>

      <Examples title="Small controls" row>
        <IconTouchTarget accessibilityLabel="Collect">
          <Bookmark size={22} color={colors.textPrimary} />
        </IconTouchTarget>
        <IconTouchTarget accessibilityLabel="More" style={{ backgroundColor: colors.controlFill }}>
          <Ellipsis size={22} color={colors.textPrimary} />
        </IconTouchTarget>
        <Switch label="Reminders" value={isOn} onValueChange={setIsOn} />
        <Switch label="Sounds" value={!isOn} onValueChange={(value) => setIsOn(!value)} />
        <Switch label="Unavailable" value disabled onValueChange={setIsOn} />
      </Examples>
    </ExamplePage>
  );
}
