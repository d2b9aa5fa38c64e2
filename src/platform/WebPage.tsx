import { type Ref, useImperativeHandle, useRef } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { WebView } from "react-native-webview";

export interface WebPageHandle {
  /** Runs a script in the page, once it has loaded. */
  run(script: string): void;
}

export interface WebPageProps {
  html: string;
  /** where relative addresses in the page lead */
  baseUrl?: string;
  /** texts that the page posts through `window.ReactNativeWebView.postMessage(text)` */
  onMessage?: (text: string) => void;
  /** The page could not be loaded or its process ended. */
  onFail?: () => void;
  /** what a screen reader calls the page */
  label?: string;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<WebPageHandle>;
}

/** A page of our own making, transparent and without scrolling, that fills its view. */
export function WebPage({ html, baseUrl, onMessage, onFail, label, style, ref }: WebPageProps) {
  const view = useRef<WebView>(null);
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
