import { render, screen } from "@testing-library/react-native";
import { Text } from "react-native";
import { useWindowSize } from "@/platform/windowSize";
import { PageContainer } from "./PageContainer";

jest.mock("@/platform/windowSize");

const column = { width: "100%", alignSelf: "center" } as const;

test.each([
  [834, {}, { ...column, maxWidth: 720 }],
  [834, { inset: true }, { ...column, maxWidth: 752, paddingHorizontal: 16 }],
  [
    834,
    { maxWidth: 480, style: { alignSelf: "auto" as const } },
    { maxWidth: 480, alignSelf: "auto" as const },
  ],
  [390, { inset: true, style: { gap: 4 } }, { paddingHorizontal: 16, gap: 4 }],
])("in a window %i wide, %j puts the content in a column of %j", (width, props, style) => {
  jest.mocked(useWindowSize).mockReturnValue({ width, height: 1000, fontScale: 1 });
  render(
    <PageContainer {...props}>
      <Text>page</Text>
    </PageContainer>,
  );
  expect(screen.root).toHaveStyle(style);
});

test("on a phone the content lies in its parent's own layout", () => {
  jest.mocked(useWindowSize).mockReturnValue({ width: 390, height: 1000, fontScale: 1 });
  render(
    <PageContainer style={{ gap: 4 }}>
      <Text>page</Text>
    </PageContainer>,
  );
  expect(screen.root).toHaveStyle({ display: "contents", gap: undefined });
});
