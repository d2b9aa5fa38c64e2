/*
 * Takes a code of six digits, hands it to `pair` and acts on the access that comes back. Enabled
 * access calls `onUnlocked` and then `onClose`; anything else shows a refusal and leaves the
 * dialog open for another try. The busy flag from `useOneAtATime` disables the button and swaps
 * its title for a spinner while an answer is awaited.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { TextInput } from "@/ui/controls/TextInput";
import { DialogCard, DialogText } from "@/ui/sheets/DialogCard";
import { useIsOpen } from "@/ui/useIsOpen";
import { useOneAtATime } from "@/ui/useOneAtATime";
import type { DevAccess } from "./devAccess";

interface DevPairModalProps {
  visible: boolean;
  onClose: () => void;
  onUnlocked: () => void;
  /**
   * May reject or resolve with access that is not enabled; the form treats both as a refusal.
   */
  pair: (code: string) => Promise<DevAccess>;
}

/**
 * Cuts the input and decides when the button works. The placeholder's dots and the explanation
 * also say six, so they have to change along with it.
 */
const CODE_LENGTH = 6;

/**
 * Used for the card and again inside `DialogText`, whose content is laid out apart from the card's
 * own children.
 */
const gap = spacing.md;
const cardStyle = { gap, padding: spacing.lg };

/** Asks for the code that makes an account a developer's. */
export const DevPairModal = (props: DevPairModalProps) => (
  <DialogCard visible={props.visible} title="开发者结对" onClose={props.onClose} style={cardStyle}>
    <PairingForm {...props} />
  </DialogCard>
);

function PairingForm({ onClose, onUnlocked, pair }: DevPairModalProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [code, setCode] = useState("");
  const [isRefused, setIsRefused] = useState(false);
  const [isBusy, run] = useOneAtATime();
  const isOpen = useIsOpen();

  // The length is enough of a check because the input keeps digits only: pasting "12a34-567"
  // leaves "123456".
  const isComplete = code.length === CODE_LENGTH;

  const submit = () =>
    run(async () => {
      // Takes the last refusal away while the new code is being tried, so the message always
      // belongs to the latest answer.
      setIsRefused(false);
      // A failed request becomes null and ends in the same message as a wrong code.
      const access = await pair(code).catch(() => null);
      // Read from a ref after the wait, since the dialog may have been closed meanwhile. Without
      // this, a late answer would still unlock and navigate for somebody who had cancelled.
      if (!isOpen.current) return;
      if (!access?.enabled) return setIsRefused(true);
      onUnlocked();
      onClose();
    });

  return (
    <>
      <DialogText contentContainerStyle={{ gap }}>
        <Text size="lg" weight="bold" align="center" accessibilityRole="header">
          开发者结对
        </Text>
        <Text size="sm" color="textSecondary" align="center" lineFactor={1.45}>
          在开发者命令行工具中运行结对命令，输入它显示的 6 位数字，即可解锁开发者工具。
        </Text>
      </DialogText>
      <TextInput
        autoFocus
        value={code}
        onChangeText={(text) => setCode(text.replace(/[^0-9]/g, "").slice(0, CODE_LENGTH))}
        placeholder="••••••"
        accessibilityLabel="结对码"
        inputMode="numeric"
        keyboardType="number-pad"
        style={styles.code}
      />
      {isRefused ? (
        <Text size="sm" color="dangerText" align="center" accessibilityLiveRegion="polite">
          结对码无效或已过期
        </Text>
      ) : null}
      <View style={styles.buttons}>
        <AppButton title="取消" variant="muted" onPress={onClose} style={styles.button} />
        <AppButton
          title={isBusy ? "" : "解锁"}
          accessibilityLabel="解锁"
          leftIcon={isBusy ? <Spinner size="small" color="onAccent" /> : undefined}
          disabled={isBusy || !isComplete}
          onPress={submit}
          style={styles.button}
          containerStyle={{ backgroundColor: colors.accent, opacity: isComplete ? 1 : 0.5 }}
          textStyle={{ color: colors.onAccent }}
        />
      </View>
    </>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    code: {
      minHeight: 56,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.background,
      fontSize: typography.fontSize.xl,
      fontWeight: typography.fontWeight.bold,
      letterSpacing: 10,
      textAlign: "center",
    },
    buttons: { flexDirection: "row", gap: spacing.sm },
    button: { flex: 1 },
  });
