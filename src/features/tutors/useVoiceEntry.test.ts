import { act, renderHook } from "@testing-library/react-native";
import { useVoiceEntry } from "./useVoiceEntry";

test("a second tap does not begin the conversation anew", () => {
  let isCardInFront = true;
  const navigate = jest.fn(() => {
    isCardInFront = false;
  });
  const navigation = { navigate, isFocused: () => isCardInFront };
  const { result } = renderHook(() => useVoiceEntry({ navigation, personaKey: "kai" }));
  act(() => {
    void result.current.startVoice("practice");
    void result.current.startVoice("practice");
  });
  expect(navigate).toHaveBeenCalledTimes(1);
});
