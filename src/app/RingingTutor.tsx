/*
 * Turns a voice invite into the ringing banner, adding a picture found through the remembered
 * tutor key and the cached list of the learner's own tutors.
 */
import { useMemo } from "react";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { resolvePersonaAvatar } from "@/features/tutors/avatars";
import type { CustomPersona } from "@/features/tutors/personasApi";
import { IncomingVoiceInviteBanner } from "./IncomingVoiceInviteBanner";
import type { VoiceInviteNotification } from "./notificationRouter";
import { cachedPersonaKey } from "./useVoiceInvites";

interface RingingTutorProps {
  invite: VoiceInviteNotification;
  onAccept: () => void;
  onDismiss: () => void;
}

/** The invite names no tutor: it is the one the learner works with, as far as the device remembers. */
function pictureOfCaller() {
  const key = cachedPersonaKey();
  // Reads the cache without fetching; the list is undefined if nothing has loaded it yet.
  const ownTutors = queryClient.getQueryData<CustomPersona[]>(queryKeys.voice.customPersonas());
  return key ? (resolvePersonaAvatar(key, ownTutors) ?? undefined) : undefined;
}

export function RingingTutor({ invite, onAccept, onDismiss }: RingingTutorProps) {
  // The lookup takes nothing from the invite, which stands here only so that another invite looks
  // again. Renders during one ring keep the picture they have.
  const avatarSource = useMemo(pictureOfCaller, [invite]);
  return (
    <IncomingVoiceInviteBanner
      visible
      title={invite.title}
      body={invite.body}
      avatarSource={avatarSource}
      onAccept={onAccept}
      onDismiss={onDismiss}
    />
  );
}
