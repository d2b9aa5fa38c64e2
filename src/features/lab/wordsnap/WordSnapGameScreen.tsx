import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import RefreshCw from "lucide-react-native/icons/refresh-cw";
import { useState } from "react";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import { useTheme } from "@/theme/ThemeProvider";
import { AppButton } from "@/ui/controls/AppButton";
import { Screen } from "@/ui/Screen";
import { GameFailure, GameLoading } from "./GameMessage";
import type { WordSnapPackDetail } from "./packs";
import { useWordSnapPack } from "./useWordSnapPack";
import { WordSnapDifficultyPicker } from "./WordSnapDifficultyPicker";
import { WordSnapExperience } from "./WordSnapExperience";

/** One pack: first its difficulties, then a game with the words of the one that was chosen. */
export function WordSnapGameScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "WordSnapGame">>();
  const { navigate } = useNavigation();
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const [difficulty, setDifficulty] = useState<WordSnapPackDetail["difficulty"]>("");
  const { pack, failure, reload } = useWordSnapPack(params?.slug, params?.learningSpaceId, difficulty);
  const openLibrary = () => navigate("WordSnapLibrary", undefined, { pop: true });

  if (failure) {
    return (
      <Screen>
        <GameFailure failure={failure}>
          <AppButton
            variant="secondary"
            title={t("wordsnap_load_retry")}
            leftIcon={<RefreshCw size={18} color={colors.accent} />}
            onPress={reload}
          />
          <AppButton variant="ghost" title={t("wordsnap_back_library")} onPress={openLibrary} />
        </GameFailure>
      </Screen>
    );
  }
  if (!pack) {
    return (
      <Screen>
        <GameLoading text={t("wordsnap_loading_packs")} />
      </Screen>
    );
  }
  return difficulty ? (
    <WordSnapExperience
      key={`${pack.learningSpaceId}:${pack.versionId}:${pack.difficulty}`}
      pack={pack}
      onChangeDifficulty={() => setDifficulty("")}
      onOpenLibrary={openLibrary}
    />
  ) : (
    <WordSnapDifficultyPicker pack={pack} onChoose={setDifficulty} onOpenLibrary={openLibrary} />
  );
}
