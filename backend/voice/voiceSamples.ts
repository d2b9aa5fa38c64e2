import type { FastifyInstance } from "fastify";
import { fields, text } from "../replies";
import { HOUSE, ownTutorsOf } from "../tutors/house";
import { unknownTutor } from "../tutors/tutors";
import type { World } from "../world";
import { speak, speechUrl } from "./speech";
import { voiceOf } from "./tutorVoice";

const SAMPLES: Record<string, string> = {
  jasmine: "Hi, I'm Jasmine. Take your time with me. Every sentence you try is a good one.",
  kai: "I'm Kai. We keep it short, and we get it right.",
  savage: "I'm Savage. I will tell you exactly what was wrong with that sentence. You're welcome.",
  quirky: "Hey, I'm Quirky! Did you know that a group of jellyfish is called a smack? Let's talk.",
};
const GREETINGS: Record<string, (name: string) => string> = {
  es: (name) => `Hola, soy ${name}. ¿Hablamos un rato?`,
  fr: (name) => `Bonjour, je suis ${name}. On discute un peu ?`,
};

/** How a tutor sounds, for somebody who has not chosen one yet. */
export function voiceSamplesArea(app: FastifyInstance, world: World) {
  app.get("/api/front/voice/persona-preview", async (request) => {
    const account = world.signedIn(request);
    const { personaKey, lang } = request.query as { personaKey?: string; lang?: string };
    const tutor = HOUSE.find(({ key }) => key === personaKey);
    if (!tutor) throw unknownTutor();
    const greet = GREETINGS[text(lang).slice(0, 2)];
    const said = greet?.(tutor.display_name) ?? SAMPLES[tutor.key] ?? "";
    const spoken = await speak(world, said, greet ? text(lang) : "en", voiceOf(account, tutor.key));
    return { audioUrl: speechUrl(request, spoken) };
  });

  app.post<{ Params: { id: string } }>("/api/front/voice/custom-personas/:id/preview", async (request) => {
    const account = world.signedIn(request);
    const tutor = ownTutorsOf(account).find(({ key }) => key === request.params.id);
    if (!tutor) throw unknownTutor();
    const said = text(fields(request).text) || tutor.previewText;
    const spoken = await speak(world, said, tutor.targetLanguage, voiceOf(account, tutor.key));
    return { audioUrl: speechUrl(request, spoken) };
  });
}
