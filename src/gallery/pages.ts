/*
 * Holds the table from which the gallery builds both its list and its lazy screens. The title and
 * description are there at once, but a page's module is imported only when its `load` is called,
 * so opening one page does not run the others. The list follows the order of the entries here.
 */
import type { ComponentType } from "react";

/**
 * `title` and `shows` become the two texts of a row in the list.
 */
interface GalleryPage {
  title: string;
  shows: string;
  /**
   * Gives the component itself, not its module, since the gallery wraps it for `lazy`. Should the
   * import fail, the error comes up where the page is rendered. The component is rendered without
   * props, so it must not require any.
   */
  load: () => Promise<ComponentType>;
}

/** Each area may add pages of its own; the key is the page's address. */
export const pages: Record<string, GalleryPage> = {
  basics: {
    title: "Basics",
    shows: "Text, buttons, switches, icons to touch",
    // The path is written out in full in each entry because the bundler has to find it without
    // running the code; it cannot be put together from the key.
    load: async () => (await import("./pages/BasicsPage")).BasicsPage,
  },
  rows: {
    title: "Rows and choices",
    shows: "Cards, settings rows, selects, dropdowns",
    load: async () => (await import("./pages/RowsPage")).RowsPage,
  },
  fields: {
    title: "Fields",
    shows: "Text fields, a form with a footer above the keyboard",
    load: async () => (await import("./pages/FieldsPage")).FieldsPage,
  },
  sheets: {
    title: "Sheets",
    shows: "Bottom sheets, action sheets",
    load: async () => (await import("./pages/SheetsPage")).SheetsPage,
  },
  drawers: {
    title: "Drawers",
    shows: "Tall sheets with a header and pages of their own",
    load: async () => (await import("./pages/DrawersPage")).DrawersPage,
  },
  dialogs: {
    title: "Dialogs and toasts",
    shows: "Confirm dialogs, alerts, toasts",
    load: async () => (await import("./pages/DialogsPage")).DialogsPage,
  },
  states: {
    title: "States",
    shows: "Empty, failed, loading",
    load: async () => (await import("./pages/StatesPage")).StatesPage,
  },
  drawings: {
    title: "Drawings",
    shows: "Name, mark, mascot, small signs",
    load: async () => (await import("./pages/DrawingsPage")).DrawingsPage,
  },
  words: {
    title: "Words",
    shows: "The card of a tapped word, words in a text, their sounds",
    load: async () => (await import("./pages/WordsPage")).WordsPage,
  },
  motion: {
    title: "Motion",
    shows: "Cards that fade in and give way, hints",
    load: async () => (await import("./pages/MotionPage")).MotionPage,
  },
  celebrations: {
    title: "Celebrations",
    shows: "Waves and confetti, a perfect day, a streak, a week",
    // This page brings its own `CelebrationHost`; the gallery around it mounts hosts for toasts
    // and alerts only.
    load: async () => (await import("./pages/CelebrationsPage")).CelebrationsPage,
  },
  home: {
    title: "Home",
    shows: "A surprise above the list, the larger cards of the day",
    load: async () => (await import("./pages/HomePage")).HomePage,
  },
  achievements: {
    title: "Achievements",
    shows: "A new level, a badge that was won, the treasure chart",
    // The pictures of the badges come from the API's address, so without a server that answers
    // they stay away.
    load: async () => (await import("./pages/AchievementsPage")).AchievementsPage,
  },
  week: {
    title: "A week",
    shows: "The report of a week, one that the server tells in its own words, an empty one",
    load: async () => (await import("./pages/WeekPage")).WeekPage,
  },
  speech: {
    title: "Speech",
    shows: "Words spoken aloud, who holds the device's sound",
    load: async () => (await import("./pages/SpeechPage")).SpeechPage,
  },
  microphone: {
    title: "Microphone",
    shows: "The learner's voice: its waveform, its text",
    load: async () => (await import("./pages/MicrophonePage")).MicrophonePage,
  },
  streams: {
    title: "Streams",
    shows: "Streamed speech, the microphone of a call",
    load: async () => (await import("./pages/StreamsPage")).StreamsPage,
  },
  conversations: {
    title: "Conversations",
    shows: "A tutor who listens and answers, in a call and in a chat",
    load: async () => (await import("./pages/ConversationsPage")).ConversationsPage,
  },
  boards: {
    title: "Boards",
    shows: "What a tutor writes for the learner, and questions to answer",
    // Its boards live in a store outside the page: they are put there on mounting and cleared on
    // leaving.
    load: async () => (await import("./pages/BoardsPage")).BoardsPage,
  },
  tutorFace: {
    title: "A tutor's face",
    shows: "The living tutors in a call and on a stage, and one who speaks",
    // Keys are matched letter for letter, so the address needs the capital: "/?page=tutorFace".
    load: async () => (await import("./pages/TutorFacePage")).TutorFacePage,
  },
};
