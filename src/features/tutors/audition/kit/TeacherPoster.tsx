/*
 * Shows a poster that fades out at the left, the right and the bottom. The address first goes
 * through pictureFile, and only the file that comes back is drawn, inside two nested masks. A
 * failure of either step reaches the caller through onError; onLoad comes from the drawn image.
 */
import { useEffect, useId, useState } from "react";
import Svg, { G, Image, LinearGradient, Mask, Rect, Stop } from "react-native-svg";
import { pictureFile } from "@/platform/storage/pictureFile";
import { useLatest } from "@/ui/useLatest";

interface TeacherPosterProps {
  /** address of the poster */
  source: string;
  width: number;
  height: number;
  onLoad: () => void;
  onError: () => void;
}

/**
 * In a mask, white at full opacity shows the picture and at opacity 0 hides it.
 */
const MASK_ON = "#FFFFFF";

/** A poster that runs out at its sides and at the bottom. */
export function TeacherPoster({ source, width, height, onLoad, onError }: TeacherPosterProps) {
  const id = useId();
  // Keeps the source beside its file, so that after a change of source the old picture is not
  // taken for the new one.
  const [file, setFile] = useState<{ source: string; uri: string }>();
  // The effect depends on this holder, not on onError itself, and reads the callback only when a
  // load fails.
  const fail = useLatest(onError);
  useEffect(() => {
    // Cleared on unmount or a new source, so that a late answer neither sets a file nor reports an
    // error.
    let isWanted = true;
    pictureFile(source).then(
      (uri) => isWanted && setFile({ source, uri }),
      () => isWanted && fail.current(),
    );
    return () => {
      isWanted = false;
    };
  }, [source, fail]);
  if (file?.source !== source) return null;

  const box = { width, height };
  return (
    <Svg width={width} height={height}>
      <LinearGradient id={`${id}down`} x1="0" y1="0" x2="0" y2="1">
        <Stop offset="0.64" stopColor={MASK_ON} />
        <Stop offset="0.82" stopColor={MASK_ON} stopOpacity={0.5} />
        <Stop offset="0.97" stopColor={MASK_ON} stopOpacity={0} />
      </LinearGradient>
      <LinearGradient id={`${id}across`} x1="0" y1="0" x2="1" y2="0">
        <Stop offset="0" stopColor={MASK_ON} stopOpacity={0} />
        <Stop offset="0.13" stopColor={MASK_ON} />
        <Stop offset="0.87" stopColor={MASK_ON} />
        <Stop offset="1" stopColor={MASK_ON} stopOpacity={0} />
      </LinearGradient>
      {["down", "across"].map((way) => (
        <Mask key={way} id={`${id}${way}mask`} maskUnits="userSpaceOnUse" x="0" y="0" {...box}>
          <Rect {...box} fill={`url(#${id}${way})`} />
        </Mask>
      ))}
      <G mask={`url(#${id}downmask)`}>
        <G mask={`url(#${id}acrossmask)`}>
          <Image
            href={file.uri}
            {...box}
            preserveAspectRatio="xMidYMid slice"
            onLoad={onLoad}
            {...{ onError }}
          />
        </G>
      </G>
    </Svg>
  );
}
