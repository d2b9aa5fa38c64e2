interface WordEntry {
  offsetMs: number;
  endMs: number;
  charStart: number;
  charEnd: number;
}

/** Knows how far into the tutor's text the voice has come, from the times of its words and sentences. */
export class BoundaryTracker {
  private cleanText = "";
  private lowerText = "";
  private boundaries: WordEntry[] = [];
  private cursor = 0;
  private sentences: { offsetMs: number; charEnd: number }[] = [];
  private sentenceCursor = 0;

  get count(): number {
    return this.boundaries.length;
  }

  reset(): void {
    this.setText("");
    this.boundaries = [];
    this.cursor = 0;
    this.sentences = [];
    this.sentenceCursor = 0;
  }

  /** Within a turn the text only grows at its end, so that what was found stays where it is. */
  setText(text: string): void {
    this.cleanText = text;
    this.lowerText = text.toLowerCase();
  }

  /** False for a word that the text spells differently; the next one is still found. */
  add(word: string, offsetMs: number, durationMs: number): boolean {
    const charStart = word ? this.lowerText.indexOf(word.toLowerCase(), this.cursor) : -1;
    if (charStart < 0) return false;
    this.cursor = charStart + word.length;
    this.boundaries.push({ offsetMs, endMs: offsetMs + durationMs, charStart, charEnd: this.cursor });
    return true;
  }

  addSentence(sentence: string, offsetMs: number): void {
    if (!sentence || !this.cleanText) return;
    const start = this.cleanText.indexOf(sentence, this.sentenceCursor);
    this.sentenceCursor =
      start < 0
        ? Math.min(this.sentenceCursor + sentence.length + 1, this.cleanText.length)
        : start + sentence.length;
    if (/\s/.test(this.cleanText.charAt(this.sentenceCursor))) this.sentenceCursor += 1;
    this.sentences.push({ offsetMs, charEnd: this.sentenceCursor });
  }

  /** The characters that have been spoken by then. A sentence that has not begun holds its words back. */
  ceilCharsAt(playedMs: number): number {
    const wordCeil = this.wordCeilAt(playedMs);
    const sentenceCeil = this.sentenceCeilAt(playedMs);
    return sentenceCeil > 0 ? Math.min(wordCeil, sentenceCeil) : wordCeil;
  }

  wordCeilAt(playedMs: number): number {
    let ceil = 0;
    for (const { offsetMs, endMs, charStart, charEnd } of this.boundaries) {
      if (playedMs < endMs) {
        if (playedMs <= offsetMs) return ceil;
        const spoken = (playedMs - offsetMs) / Math.max(1, endMs - offsetMs);
        return charStart + Math.round((charEnd - charStart) * spoken);
      }
      ceil = charEnd;
    }
    return ceil;
  }

  sentenceCeilAt(playedMs: number): number {
    let ceil = 0;
    for (const { offsetMs, charEnd } of this.sentences) {
      if (offsetMs > playedMs) break;
      ceil = charEnd;
    }
    return ceil;
  }
}
