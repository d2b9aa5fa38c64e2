/*
 * Shows given HTML in a native web view. Text posted by the page goes to `onMessage`, scripts go
 * in through the handle's `run`, and load errors, HTTP errors and a lost web process all end in
 * `onFail`.
 */
import { useImperativeHandle, useRef } from "react";
import { WebView } from "react-native-webview";
import type { WebPageHandle, WebPageProps } from "@/platform/types";

export type { WebPageHandle, WebPageProps };

/** A page of our own making, transparent and without scrolling, that fills its view. */
export function WebPage({ html, baseUrl, onMessage, onFail, label, style, ref }: WebPageProps) {
  const view = useRef<WebView>(null);
  // The closing `true;` gives every script a plain result, as the web view library asks. It has
  // its own line so that a script ending in a line comment cannot swallow it.
  useImperativeHandle(
    ref,
    () => ({ run: (script) => view.current?.injectJavaScript(`${script}\ntrue;`) }),
    [],
  );
  return (
    <WebView
      ref={view}
      source={{ html, baseUrl }}
      originWhitelist={["*"]}
      onMessage={({ nativeEvent }) => onMessage?.(nativeEvent.data)}
      onError={onFail}
      onHttpError={onFail}
      onContentProcessDidTerminate={onFail}
      onRenderProcessGone={onFail}
      accessibilityLabel={label}
      domStorageEnabled={false}
      scrollEnabled={false}
      bounces={false}
      overScrollMode="never"
      showsHorizontalScrollIndicator={false}
      showsVerticalScrollIndicator={false}
      setBuiltInZoomControls={false}
      androidLayerType="hardware"
      style={[{ backgroundColor: "transparent" }, style]}
    />
  );
}
