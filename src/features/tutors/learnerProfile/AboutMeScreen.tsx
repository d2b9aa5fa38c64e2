/*
 * A form in a drawer where learners describe themselves and mark their weak points. The aboutMe
 * object tells useSavedForm how to load, store and tidy the two fields; the screen draws what the
 * form holds and passes each change to edit. Until the fields are there a spinner takes their
 * place, and the screen goes back after a successful save.
 */
import { useNavigation } from "@react-navigation/native";
import { Image } from "expo-image";
import { StyleSheet, View } from "react-native";
import { ABOUT_ME_MAX_LEN, fetchAboutMeDetail, saveAboutMe } from "@/features/tutors/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useDeviceClass } from "@/theme/deviceClass";
import { radius, spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { PageContainer } from "@/ui/PageContainer";
import { useIsOpen } from "@/ui/useIsOpen";
import { FormDrawer } from "./FormDrawer";
import { useSavedForm } from "./savedForm";
import { READERS } from "./tutorLooks";
import WeakPointChips from "./WeakPointChips";

interface AboutMe {
  selfIntro: string;
  weakPoints: string[];
}

const aboutMe = {
  async load(): Promise<AboutMe> {
    const { selfIntro, weakPoints } = await fetchAboutMeDetail();
    // The server groups weak points by kind and this form deals with the speaking ones; a missing
    // group becomes an empty list.
    return { selfIntro, weakPoints: weakPoints.speaking ?? [] };
  },
  async store({ selfIntro, weakPoints }: AboutMe, changes: Partial<AboutMe>): Promise<AboutMe> {
    // Weak points are sent when they were changed, otherwise the argument is undefined. An empty
    // list is truthy, so removing the last one is still sent.
    const saved = await saveAboutMe(selfIntro, changes.weakPoints && { speaking: weakPoints });
    // If the answer has no speaking group, the form keeps the list it had.
    return { selfIntro: saved.selfIntro, weakPoints: saved.weakPoints.speaking ?? weakPoints };
  },
  // Cuts white space at both ends of the text, so "  hi " becomes "hi", and leaves the weak points
  // alone.
  tidy: (form: AboutMe) => ({ ...form, selfIntro: form.selfIntro.trim() }),
};

/** What every tutor knows of the learner, in the learner's own words. */
export function AboutMeScreen() {
  const { goBack } = useNavigation();
  const { t } = useMobileCoreI18n();
  const isOpen = useIsOpen();
  const form = useSavedForm(aboutMe);
  const { fields, edit } = form;

  async function save() {
    const isAllSaved = await form.save();
    // The learner may have closed the drawer while the save was running. The ref is read after the
    // wait, as going back then would leave the screen underneath instead.
    if (isAllSaved && isOpen.current) goBack();
  }

  return (
    <FormDrawer
      title={t("settings_about_me")}
      loadFailed={t("core_app_error_title")}
      form={form}
      saveLabel={t("save")}
      onSave={save}
    >
      <PageContainer inset style={styles.page}>
        <Text size="sm" color="gray500" lineFactor={1.5}>
          {t("about_me_modal_desc")}
        </Text>
        {fields ? (
          <>
            <View>
              <Readers />
              <TextField
                autoFocus
                multiline
                maxLength={ABOUT_ME_MAX_LEN}
                value={fields.selfIntro}
                onChangeText={(selfIntro) => edit({ selfIntro })}
                placeholder={t("profile_self_intro_placeholder")}
                accessibilityLabel={t("settings_about_me")}
                boxStyle={styles.box}
                style={styles.text}
              />
              <Text size="xs" color="gray500" align="right" style={styles.count}>
                {`${fields.selfIntro.length}/${ABOUT_ME_MAX_LEN}`}
              </Text>
            </View>
            <WeakPointChips
              value={fields.weakPoints}
              onChange={(weakPoints) => edit({ weakPoints })}
              titleKey="about_me_weak_title"
              hintKey="about_me_weak_hint"
            />
          </>
        ) : (
          <View style={styles.waiting}>
            <Spinner />
          </View>
        )}
      </PageContainer>
    </FormDrawer>
  );
}

/** The tutors look over the edge of the text. In a low window the text needs their room. */
function Readers() {
  const { isPhone, height } = useDeviceClass();
  // In a window less than 600 high the pictures are left out altogether.
  if (height < 600) return null;
  // The row is lower than the pictures and cuts them off, which makes the tutors seem to stand
  // behind the text box. On a phone a picture is 100 wide and about 83 high in a row of 70, so the
  // lowest 13 are hidden; at 132 it is 110 in about 92.
  const width = isPhone ? 100 : 132;
  return (
    <View aria-hidden style={[styles.readers, { height: width * 0.7 }]}>
      {Object.entries(READERS).map(([tutor, picture]) => (
        <View key={tutor} style={styles.reader}>
          <Image accessible={false} source={picture as number} style={{ width, height: width / 1.2 }} />
        </View>
      ))}
    </View>
  );
}

/**
 * The overflow of the readers row does the cutting, and without pointer events there the pictures
 * don't catch touches. The waiting area's minimum height keeps the drawer's content from being
 * just as tall as the spinner.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingVertical: spacing.md },
  waiting: { minHeight: 420, alignItems: "center", paddingTop: spacing.xxl },
  readers: { flexDirection: "row", overflow: "hidden", pointerEvents: "none" },
  reader: { flex: 1, minWidth: 0, alignItems: "center" },
  box: { paddingHorizontal: spacing.md, borderRadius: radius.lg },
  text: { minHeight: 120, lineHeight: 24 },
  count: { marginTop: spacing.sm },
});
