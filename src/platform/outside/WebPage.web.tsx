import { useEffect, useImperativeHandle, useRef } from "react";
import { View } from "react-native";
import type { WebPageHandle, WebPageProps } from "@/platform/types";

export type { WebPageHandle, WebPageProps };

/** Gives the page the message channel that web views have, and runs the scripts that the app sends. */
const BRIDGE = `<script>
window.ReactNativeWebView = { postMessage: (text) => parent.postMessage(String(text), "*") };
addEventListener("message", (event) => { if (event.source === parent) (0, eval)(event.data); });
</script>`;

function withBridge(html: string, baseUrl?: string): string {
  const head = (baseUrl ? `<base href="${baseUrl}">` : "") + BRIDGE;
  return /<head[^>]*>/i.test(html)
    ? html.replace(/<head[^>]*>/i, (tag) => tag + head)
    : html.replace(/^(\s*<!doctype[^>]*>)?/i, (doctype) => doctype + head);
}

/** A page of our own making, transparent and without scrolling, that fills its view. */
export function WebPage({ html, baseUrl, onMessage, label, style, ref }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  useImperativeHandle(
    ref,
    () => ({ run: (script) => frame.current?.contentWindow?.postMessage(script, "*") }),
    [],
  );
  useEffect(() => {
    const receive = ({ source, data }: MessageEvent) => {
      if (source === frame.current?.contentWindow && typeof data === "string") onMessage?.(data);
    };
    window.addEventListener("message", receive);
    return () => window.removeEventListener("message", receive);
  }, [onMessage]);
  return (
    <View style={style}>
      {/* Without an origin of its own the page reaches neither the app's storage nor its session. */}
      <iframe
        ref={frame}
        title={label ?? ""}
        sandbox="allow-scripts"
        srcDoc={withBridge(html, baseUrl)}
        style={{
          border: "none",
          width: "100%",
          height: "100%",
          background: "transparent",
          colorScheme: "normal",
        }}
      />
    </View>
  );
}
