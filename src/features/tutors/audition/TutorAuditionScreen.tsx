/*
 * Puts the audition sheet into a drawer that is a screen of its own and closes by going back. The
 * tutor named in the route opens the stage if the showcase has that one. From then on the sheet
 * tells through onTutorChange who stands there, and this state picks the drawer's surface colour.
 */
import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import { useEffect, useState } from "react";
import { stopActivePersonaPreview } from "@/features/tutors/preview/activePreview";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import { useTheme } from "@/theme/ThemeProvider";
import { BottomSheetDrawer } from "@/ui/sheets/BottomSheetDrawer";
import { AUDITION_FALLBACK_TUTOR } from "./auditionRules";
import { tutorSheetSurface } from "./kit/palette";
import { isShowcaseTutorId } from "./showcase";
import { TutorAuditionSheet } from "./TutorAuditionSheet";

/** The tutors introduce themselves. */
export function TutorAuditionScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "TutorAudition">>();
  const navigation = useNavigation();
  const { t } = useMobileCoreI18n();
  const { colors, isDark } = useTheme();
  // A missing or unknown name gives the fallback, so the sheet starts with an id of the showcase
  // in either case.
  const initialTutor = isShowcaseTutorId(params?.tutor) ? params.tutor : AUDITION_FALLBACK_TUTOR;
  const [tutor, setTutor] = useState<string>(initialTutor);
  // The empty list ties this to the screen's appearance; a change of tutor does not run it again.
  useEffect(stopActivePersonaPreview, []);
  const close = () => navigation.goBack();
  return (
    <BottomSheetDrawer
      visible
      renderAsView
      title={t("tutor_audition_pick_tutor")}
      hideHeader
      showHandle={false}
      surfaceColor={tutorSheetSurface(tutor, isDark, colors.surface)}
      onClose={close}
    >
      <TutorAuditionSheet
        mode={{ kind: "audition", initialTutor }}
        onClose={close}
        onTutorChange={setTutor}
      />
    </BottomSheetDrawer>
  );
}
