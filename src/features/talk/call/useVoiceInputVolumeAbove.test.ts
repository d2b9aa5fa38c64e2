import { act, renderHook } from "@testing-library/react-native";
import { publishVoiceInputVolume } from "@/audio/levelStore";
import { useVoiceInputVolumeAbove } from "./useVoiceInputVolumeAbove";

test("a voice that was heard is there until it is clearly lower", () => {
  const { result } = renderHook(() => useVoiceInputVolumeAbove(0.08));
  const heard = [0.07, 0.09, 0.06, 0.05, 0.04, 0.07].map((level) => {
    act(() => publishVoiceInputVolume(level));
    return result.current;
  });
  expect(heard).toEqual([false, true, true, true, false, false]);
});
