import { useNavigation } from "@react-navigation/native";
import { type ComponentType, Suspense, use, useEffect, useEffectEvent, useState } from "react";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { updates } from "@/platform/updates";
import { ErrorState } from "@/ui/ErrorState";
import { Screen } from "@/ui/Screen";
import { ScreenLoading } from "@/ui/ScreenLoading";

// biome-ignore lint/suspicious/noExplicitAny: each screen has parameters of its own
export type ScreenComponent = ComponentType<any> & { loadAhead?: () => void };

interface Code {
  load: () => Promise<ScreenComponent>;
  /** The screen when it has come; before, its promise, which gives null when the code could not be loaded. */
  requested?: ScreenComponent | Promise<ScreenComponent | null>;
}

/** A screen whose code is loaded when it is first opened, or ahead of that. */
export function lateScreen<Module, Name extends keyof Module>(
  load: () => Promise<Module>,
  name: Name,
): ScreenComponent {
  const code: Code = { load: async () => (await load())[name] as ScreenComponent };
  const loadAhead = async () => {
    // Who opens the screen later has a try of their own.
    if (!code.requested && !(await request(code))) code.requested = undefined;
  };
  const screen = (props: object) => (
    <Suspense fallback={<ScreenLoading />}>
      <LateScreen code={code} screenProps={props} />
    </Suspense>
  );
  return Object.assign(screen, { loadAhead });
}

function request(code: Code) {
  const load = async () => {
    code.requested = await code.load();
    return code.requested;
  };
  code.requested = load().catch(() => null);
  return code.requested;
}

function LateScreen({ code, screenProps }: { code: Code; screenProps: object }) {
  const [requested, setRequested] = useState(() => code.requested ?? request(code));
  // What has come is shown at once: React keeps a spinner for a third of a second, however short the wait.
  const Loaded = "then" in requested ? use(requested) : requested;

  // A failure is of this visit: the next one asks again by itself.
  const forgetFailure = useEffectEvent(() => {
    if (!Loaded) code.requested = undefined;
  });
  useEffect(() => () => forgetFailure(), []);

  return Loaded ? <Loaded {...screenProps} /> : <NotLoaded onRetry={() => setRequested(request(code))} />;
}

/** Without a network there is no code either, and after a new version was put up there is none for this one. */
function NotLoaded({ onRetry }: { onRetry: () => void }) {
  useEffect(() => void updates.restartIfReplaced(), []);
  const { t } = useMobileCoreI18n();
  const { canGoBack, goBack } = useNavigation();
  return (
    <Screen>
      <ErrorState
        title={t("core_app_error_title")}
        description={t("core_app_error_desc")}
        retryLabel={t("core_retry")}
        onRetry={() => {
          void updates.restartIfReplaced();
          onRetry();
        }}
        dismissLabel={t("core_voice_back_label")}
        onDismiss={canGoBack() ? goBack : undefined}
      />
    </Screen>
  );
}
