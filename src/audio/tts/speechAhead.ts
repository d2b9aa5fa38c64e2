import type { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import type { SpeechFinder } from "./findSpeech";

export type TtsPlayer = Pick<ManagedFilePlayerCore, "isLoaded" | "hasFailed" | "play" | "pause" | "dispose">;

interface SpeechAheadServices extends SpeechFinder {
  resolveLanguage(language: string | undefined): Promise<string>;
  createPlayer(uri: string): TtsPlayer;
}

/** Holds the sound of one text that is likely to be spoken next. A newer text takes the place of the one before. */
export function createSpeechAhead(services: SpeechAheadServices, source: string) {
  let ready: { text: string; language: string; player: TtsPlayer } | null = null;
  let newest = 0;

  function forget() {
    newest += 1;
    ready?.player.dispose();
    ready = null;
  }

  return {
    async prepare(text: string, askedLanguage: string | undefined): Promise<void> {
      newest += 1;
      let mine = newest;
      const language = await services.resolveLanguage(askedLanguage);
      if (mine !== newest || (ready?.text === text && ready.language === language)) return;
      forget();
      mine = newest;
      const uri = await services
        .fetchLocalFile(text, language, source)
        .catch(async () => (await services.resolveIdentity(text, language, source)).url);
      if (mine === newest) ready = { text, language, player: services.createPlayer(uri) };
    },
    /** The sound, if it is this very text's; it belongs to the caller from now on. */
    take(text: string, language: string): TtsPlayer | null {
      if (ready?.text !== text || ready.language !== language) return null;
      const { player } = ready;
      ready = null;
      return player;
    },
    forget,
  };
}
