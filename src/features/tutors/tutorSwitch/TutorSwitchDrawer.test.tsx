/*
 * Renders the drawer while the house's tutors fail to load and again once they do, with the
 * queries and the audition sheet mocked. The sheet has to stay unrendered behind the retry button
 * until the failure is gone.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { fireEvent, render, screen } from "@testing-library/react-native";
import { TutorSwitchDrawer } from "./TutorSwitchDrawer";

const mockRefetch = jest.fn();
const mockStage = jest.fn(() => null);
/**
 * The mock prefix lets the hoisted factory refer to it. The hook reads it on each render, so a new
 * value takes effect with the next rerender.
 */
let mockHasFailed = true;
jest.mock("@/features/tutors/queries", () => ({
  useVoicePersonas: () => ({ isLoadingError: mockHasFailed, refetch: mockRefetch }),
  useCustomPersonaLimits: () => ({ refetch: async () => {} }),
}));
jest.mock("@/features/tutors/audition/TutorAuditionSheet", () => ({
  TutorAuditionSheet: () => mockStage(),
}));

test("tutors who could not be loaded are asked for again, not left out", () => {
  const drawer = () => (
    <QueryClientProvider client={new QueryClient()}>
      <TutorSwitchDrawer
        visible
        onClose={() => {}}
        personaKey="kai"
        personas={[]}
        customPersonas={[]}
        learningLanguage="en"
        supportLocale="en"
      />
    </QueryClientProvider>
  );
  const { rerender } = render(drawer());
  expect(mockStage).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText("Retry"));
  expect(mockRefetch).toHaveBeenCalled();
  mockHasFailed = false;
  rerender(drawer());
  expect(mockStage).toHaveBeenCalled();
});
