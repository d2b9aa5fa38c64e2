/*
 * Puts an animated tutor on the stage and feeds it the messages made from a clip. The feed is
 * switched on at mount and off at unmount, and gets new messages when the clip or its playback
 * identity changes. Playing or pausing only changes the session state.
 */
import { useEffect, useState } from "react";
import { auditionAvatarMessages } from "@/features/tutors/audition/avatarMessages";
import type { ShowcaseClip } from "@/features/tutors/audition/clips";
import { AvatarTeacherView, type AvatarViewStatus } from "@/features/tutors/tutorFace/AvatarTeacherView";
import { createAvatarAssetCall } from "@/features/tutors/tutorFace/avatarAssetCall";
import { AvatarFeedHub } from "@/features/tutors/tutorFace/avatarFeedHub";

interface LivingTutorProps {
  personaKey: string;
  clip: ShowcaseClip | undefined;
  playbackIdentity: string;
  playing: boolean;
  visible: boolean;
  /** of the page within the box */
  top: number;
  height: number;
  getAudioPlayedMs: () => number;
  onStatus: (status: AvatarViewStatus) => void;
}

/** The tutor whose lips move with a clip. */
export function LivingTutor({
  personaKey,
  clip,
  playbackIdentity,
  playing,
  top,
  height,
  ...view
}: LivingTutorProps) {
  const [feed] = useState(() => new AvatarFeedHub());
  // Made once, with the personaKey of the first render, like the feed above.
  const [assetCall] = useState(() => createAvatarAssetCall(`audition:${personaKey}`));
  // Stands before the publishing effect, since effects run in order and the feed is thus on when
  // the first messages arrive.
  useEffect(() => {
    feed.setEnabled(true);
    return () => feed.setEnabled(false);
  }, [feed]);
  useEffect(
    () => feed.publish(auditionAvatarMessages(clip, playbackIdentity)),
    [feed, clip, playbackIdentity],
  );
  return (
    <AvatarTeacherView
      {...view}
      personaKey={personaKey}
      assetCall={assetCall}
      feed={feed}
      place="stage"
      sessionState={playing ? "speaking" : "waiting"}
      interactive
      style={{ position: "absolute", top, right: 0, left: 0, height }}
    />
  );
}
