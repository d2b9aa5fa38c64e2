import type { ListeningTask } from "@/features/levelTests/assessment/listeningTypes";

interface TaskMeta {
  /** Where the answers of the task begin among those of its part. */
  choiceStart: number;
  choiceCount: number;
  /** Its place among the dictations of the part; -1 for others. */
  dictIndex: number;
}

export function computeTaskMeta(tasks: Pick<ListeningTask, "kind" | "questions">[]): TaskMeta[] {
  let choiceStart = 0;
  let dictations = 0;
  return tasks.map(({ kind, questions }) => {
    const meta = { choiceStart, choiceCount: questions.length, dictIndex: -1 };
    choiceStart += questions.length;
    if (kind !== "dictation") return meta;
    dictations += 1;
    return { ...meta, dictIndex: dictations - 1 };
  });
}
