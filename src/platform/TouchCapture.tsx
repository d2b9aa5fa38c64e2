import type { ReactNode } from "react";
import { type GestureResponderEvent, StyleSheet, View } from "react-native";

type TouchCaptureProps = {
  /** Called with every finished touch, before the touched control acts on it. */
  onTouch: (event: object) => void;
  children: ReactNode;
};

export function TouchCapture({ onTouch, children }: TouchCaptureProps) {
  return (
    <View style={styles.fill} onTouchEndCapture={(event: GestureResponderEvent) => onTouch(event)}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
