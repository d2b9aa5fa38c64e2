import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import type { NativeStackNavigationProp } from "@react-navigation/native-stack";
import { type ComponentType, useEffect, useRef, useState } from "react";
import { type ScrollView, StyleSheet, View } from "react-native";
import {
  EXPRESS_SOURCES,
  type ExpressGenerateRequest,
  type ExpressSource,
  extractErrorMessage,
} from "@/features/stories/express/api";
import { useGenerateExpressMutation } from "@/features/stories/express/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import { spacing } from "@/theme/tokens";
import { Screen } from "@/ui/Screen";
import { GeneratingOverlay } from "./GeneratingOverlay";
import { ErrorBanner, type SourceInputProps } from "./InputParts";
import { TopicSourceInput } from "./TopicSourceInput";
import { VoiceNativeSourceInput, VoiceTargetSourceInput } from "./VoiceSourceInputs";
import { WordSourceInput } from "./WordSourceInput";

const INPUTS: Record<ExpressSource, ComponentType<SourceInputProps>> = {
  word: WordSourceInput,
  topic: TopicSourceInput,
  voice_native: VoiceNativeSourceInput,
  voice_target: VoiceTargetSourceInput,
};

const normalizeSource = (value: unknown): ExpressSource =>
  EXPRESS_SOURCES.find((source) => source === value) ?? "word";

/** Where one text is ordered. What was typed or said stays until the text is there. */
export function ExpressNewScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "ExpressNew">>();
  const { t } = useMobileCoreI18n();
  const navigation = useNavigation<NativeStackNavigationProp<RootRoutes, "ExpressNew">>();
  const { mutate, isPending } = useGenerateExpressMutation();
  const [failure, setFailure] = useState("");
  const isOrdered = useRef(false);
  const page = useRef<ScrollView>(null);
  const heights = useRef({ page: 0, content: 0 });
  const Input = INPUTS[normalizeSource(params?.source)];

  useEffect(() => {
    // What is said meanwhile stands in the middle of the input, which can be longer than the screen.
    const { page: height, content } = heights.current;
    if (isPending) page.current?.scrollTo({ y: Math.max(0, (content - height) / 2) });
  }, [isPending]);

  useEffect(() => {
    // The failure stands below the input.
    if (failure) page.current?.scrollToEnd();
  }, [failure]);

  function handleSubmit(request: ExpressGenerateRequest) {
    // A second press may come before the button knows of the first, or while the finished text slides in.
    if (isOrdered.current) return;
    isOrdered.current = true;
    setFailure("");
    // Neither happens once the learner has left.
    mutate(request, {
      onSuccess: ({ id }) => navigation.replace("ExpressDetail", { id }),
      onError: (error) => {
        isOrdered.current = false;
        setFailure(extractErrorMessage(error, t("express_load_failed")));
      },
    });
  }

  return (
    <Screen
      column
      scroll={{
        ref: page,
        onLayout: ({ nativeEvent }) => {
          heights.current.page = nativeEvent.layout.height;
        },
        onContentSizeChange: (_width, height) => {
          heights.current.content = height;
        },
      }}
      contentStyle={styles.page}
    >
      <View style={styles.body}>
        <Input onSubmit={handleSubmit} submitting={isPending} />
        <GeneratingOverlay visible={isPending} />
      </View>
      <ErrorBanner text={failure} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingVertical: spacing.md },
  body: { flexGrow: 1 },
});
