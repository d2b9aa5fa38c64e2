/*
 * Runs the game for one pack and decides which screen is visible. A single useWordSnapGame holds
 * the state, and the session's phase leads from the intro through the questions to the result. The
 * checks go from the most basic to the most specific: no item, intro, result, fatal error, and at
 * last the question. FatalError turns an error code into a message with fitting buttons.
 */
import RefreshCw from "lucide-react-native/icons/refresh-cw";
import { MIC_DENIED_TEXT, useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { WORDSNAP_MIC_DENIED_CODE } from "@/features/lab/wordsnap/voice/voiceServices";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { AppButton } from "@/ui/controls/AppButton";
import { OrvoMascot } from "@/ui/drawings/OrvoMascot";
import { Screen } from "@/ui/Screen";
import { GameMessage } from "./GameMessage";
import type { WordSnapPackDetail } from "./packs";
import { QuestionView } from "./QuestionView";
import { ResultView } from "./ResultView";
import { RoundIntro } from "./RoundIntro";
import { useWordSnapGame } from "./useWordSnapGame";

interface WordSnapExperienceProps {
  pack: WordSnapPackDetail;
  onChangeDifficulty: () => void;
  onOpenLibrary: () => void;
}

/** Rounds of one pack at one difficulty. */
export function WordSnapExperience({ pack, onChangeDifficulty, onOpenLibrary }: WordSnapExperienceProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // Stays above the early returns, since hooks have to run in the same order on every render. As
  // the state lives here, it survives the change from one screen to the next.
  const game = useWordSnapGame(pack);
  const { item, items, session, fatalError } = game;

  // Comes first because the question view needs an item. The one way on is another difficulty.
  if (!item) {
    return (
      <Screen>
        <GameMessage
          isAlert
          picture={<OrvoMascot size={56} mood="dazed" color={colors.textTertiary} />}
          title={t("wordsnap_load_error_title")}
          description={t("wordsnap_load_error_desc")}
        >
          <AppButton
            variant="secondary"
            title={t("wordsnap_change_difficulty")}
            onPress={onChangeDifficulty}
          />
        </GameMessage>
      </Screen>
    );
  }
  // The intro and the result start a round through the same game.start.
  if (session.phase === "intro") {
    return <RoundIntro pack={pack} items={items} onStart={game.start} onChange={onChangeDifficulty} />;
  }
  // Checked before the fatal error, so an error still set at the end of a round does not hide the
  // result.
  if (session.phase === "result") {
    return (
      <ResultView
        session={session}
        items={items}
        isUnsaved={game.isUnsaved}
        onReplay={game.start}
        onChange={onChangeDifficulty}
        onOpenLibrary={onOpenLibrary}
      />
    );
  }
  // Reached only between intro and result. A retry dismisses the error, and once it is gone the
  // next render falls through to the question.
  if (fatalError) {
    return <FatalError code={fatalError.code} onRetry={game.dismissError} onOpenLibrary={onOpenLibrary} />;
  }
  return <QuestionView title={pack.title} game={game} item={item} />;
}

interface FatalErrorProps {
  /**
   * Optional, as an error may come without one.
   */
  code?: string;
  onRetry: () => void;
  onOpenLibrary: () => void;
}

function FatalError({ code = "", onRetry, onOpenLibrary }: FatalErrorProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { openSettings } = useMicrophonePermission();
  const isDenied = code === WORDSNAP_MIC_DENIED_CODE;
  // Settings are offered only if access was denied and there is a way to open them. Otherwise
  // retry stays the primary button, so there is one main action in both cases.
  const leadsToSettings = isDenied && openSettings !== undefined;
  // Both codes share one message about a busy service.
  const isBusy = ["STT_UNAVAILABLE", "RATE_LIMITED"].includes(code);
  // A denied microphone is tested first, then a busy service; a code that is neither gets the
  // general text.
  const reason = isDenied ? MIC_DENIED_TEXT : isBusy ? "voice_error_service_busy" : "wordsnap_error_desc";
  return (
    <Screen>
      <GameMessage
        isAlert
        picture={<OrvoMascot size={56} mood="dazed" color={colors.textTertiary} />}
        title={t(isDenied ? "core_mic_permission_title" : "wordsnap_error_title")}
        description={t(reason)}
      >
        {leadsToSettings ? <AppButton title={t("core_voice_open_settings")} onPress={openSettings} /> : null}
        <AppButton
          variant={leadsToSettings ? "secondary" : "primary"}
          title={t("wordsnap_load_retry")}
          leftIcon={<RefreshCw size={18} color={leadsToSettings ? colors.accent : colors.textInverse} />}
          onPress={onRetry}
        />
        <AppButton variant="secondary" title={t("wordsnap_choose_other")} onPress={onOpenLibrary} />
      </GameMessage>
    </Screen>
  );
}
