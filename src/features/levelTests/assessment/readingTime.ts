// How many seconds each part of the reading test has.

export const ctestBudget = (gapCount: number) => Math.max(60, gapCount * 8);

export function passageReadBudget(passageText: string): number {
  const words = passageText.split(/\s+/).filter(Boolean).length;
  return Math.max(90, Math.ceil(words * 0.8));
}

export const passageAnswerBudget = (questionCount: number) => Math.max(60, questionCount * 30);
