/*
 * Holds the state behind a field for invite codes: the text, the pod found, an error and one busy
 * flag for look-up and join. Typing clears the old result, a look-up tidies the code and fetches a
 * preview, and a join sends the tidied code of the moment. An answer to a code that has since been
 * replaced is dropped.
 */
import { useState } from "react";
import { failureMessage } from "@/data/failureMessage";
import { joinPod, previewPod } from "@/features/achievements/pods/api";
import type { PodLabels } from "@/features/achievements/pods/labels";
import type { Id, PodPreview } from "@/features/achievements/pods/records";
import { useLatest } from "@/ui/useLatest";
import { useOneAtATime } from "@/ui/useOneAtATime";

const codeIn = (typed: string) => typed.trim().toUpperCase();

/** An invite code, the pod that it leads to, and the way into it. */
export function useInviteCode(onJoined: (podId: Id) => void, L: PodLabels) {
  const [code, setCode] = useState("");
  const [preview, setPreview] = useState<PodPreview>();
  const [error, setError] = useState("");
  const [isBusy, run] = useOneAtATime();
  // A running look-up sees the code of the render that started it, so the present one has to be
  // read through this.
  const latestCode = useLatest(code);
  const wanted = codeIn(code);

  function forget() {
    setError("");
    setPreview(undefined);
  }

  return {
    code,
    preview,
    error,
    isBusy,
    canLookUp: wanted !== "" && !isBusy,
    /** What is shown belongs to the code in the field. */
    type(text: string) {
      forget();
      setCode(text);
    },
    lookUp() {
      if (isBusy) return;
      forget();
      // Writing the tidied code back does not outdate the request, since codeIn gives the same
      // result for both forms.
      setCode(wanted);
      if (!wanted) return;
      run(async () => {
        // Compares tidied codes, so a change of case or a space at the end does not discard the
        // answer. If "ABC" was asked for and the field now says "ABCD", preview and error are both
        // ignored.
        const isStillWanted = () => codeIn(latestCode.current) === wanted;
        try {
          const found = await previewPod(wanted);
          if (isStillWanted()) setPreview(found);
        } catch (failure) {
          if (isStillWanted()) setError(failureMessage(failure, L.codeNotFound));
        }
      });
    },
    join: () =>
      run(async () => {
        // Clears the error but not the preview, so that the card stays there for another try.
        setError("");
        try {
          onJoined((await joinPod(wanted)).podId);
        } catch (failure) {
          setError(failureMessage(failure, L.joinFailed));
        }
      }),
  };
}
