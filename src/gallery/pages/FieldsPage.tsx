/*
 * Shows text fields in their various states above a footer with a save button. The name field is
 * the one that is tied to state, and it also decides whether the button can be pressed. The others
 * hold a fixed value, a starting value or nothing, so what is typed there never reaches this page.
 */
import Search from "lucide-react-native/icons/search";
import { useState } from "react";
import { View } from "react-native";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTheme } from "@/theme/ThemeProvider";
import { AppButton } from "@/ui/controls/AppButton";
import { TextField } from "@/ui/controls/TextField";
import { PageContainer } from "@/ui/PageContainer";

export function FieldsPage() {
  const { colors } = useTheme();
  // Empty text disables "Save". The text isn't trimmed, so a single space enables it.
  const [name, setName] = useState("");
  return (
    <ExamplePage
      footer={
        <PageContainer inset>
          <View style={{ paddingVertical: 12 }}>
            <AppButton title="Save" disabled={!name} />
          </View>
        </PageContainer>
      }
    >
      <Examples title="Text fields">
        <TextField label="Name" placeholder="How tutors call you" value={name} onChangeText={setName} />
        <TextField
          label="E-mail"
          defaultValue="learner@"
          errorText="This address is not complete."
          inputMode="email"
        />
        <TextField
          placeholder="Search words"
          left={<Search size={18} color={colors.textTertiary} />}
          helperText="English or Chinese"
        />
        <TextField label="Locked" value="Cannot be changed" editable={false} />
        <TextField label="About me" multiline placeholder="What do you want to talk about?" />
      </Examples>
    </ExamplePage>
  );
}
