import { StyleSheet, View } from "react-native";
import type { TouchCaptureProps, TreeNode } from "@/platform/types";

type NativeTouch = { _targetInst?: TreeNode; target: { __internalInstanceHandle?: TreeNode } };

export function TouchCapture({ onTouch, children }: TouchCaptureProps) {
  const report = (event: unknown) => {
    const { _targetInst, target } = event as NativeTouch;
    onTouch(_targetInst ?? target.__internalInstanceHandle);
  };
  return (
    <View style={styles.fill} onTouchEndCapture={report}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
