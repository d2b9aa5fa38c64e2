/*
 * Turns register, style and intent strings into message keys. Each lookup has a fallback, so a
 * string that the tables do not know still gets a label.
 */
import type { MessageKey } from "@/i18n/messages";
import { historyGroupOfIntent, type SearchHistoryGroup } from "./intent";

const REGISTERS: Record<string, MessageKey> = {
  spoken: "search_register_spoken",
  formal: "search_register_formal",
  written: "search_register_written",
  slang: "search_register_slang",
};
/**
 * A register outside the table is labelled as general.
 */
export const registerLabel = (register: string): MessageKey =>
  REGISTERS[register] ?? "search_register_general";

const STYLES: Record<string, MessageKey> = {
  spoken: "search_style_spoken",
  idiomatic: "search_style_idiomatic",
};
export const styleLabel = (style: string): MessageKey => STYLES[style] ?? "search_style_literal";

/** In the order in which they can be chosen. */
export const HISTORY_GROUPS: { group: SearchHistoryGroup; label: MessageKey }[] = [
  { group: "", label: "search_history_group_all" },
  { group: "word", label: "search_history_group_word" },
  { group: "sentence", label: "search_history_group_sentence" },
  { group: "native", label: "search_history_group_native" },
];
/**
 * The intent is first reduced to its group, so "phrase" and "passage" both find the sentence
 * entry. The entry with the empty group is not reached from here, because historyGroupOfIntent
 * returns no empty group.
 */
export const groupLabelOfIntent = (intent: string): MessageKey =>
  HISTORY_GROUPS.find(({ group }) => group === historyGroupOfIntent(intent))?.label ??
  "search_history_group_sentence";
