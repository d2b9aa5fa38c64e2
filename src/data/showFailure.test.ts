import { AxiosError, CanceledError } from "axios";
import { showAlert } from "@/platform/alerts";
import { showFailure } from "./showFailure";

jest.mock("@/platform/alerts", () => ({ showAlert: jest.fn() }));

const refused = (data: unknown) =>
  new AxiosError("Request failed with status code 403", "ERR_BAD_REQUEST", undefined, undefined, {
    status: 403,
    data,
  } as never);

test.each([
  [
    "the server's own words",
    refused({ message: "Only the owner can do this." }),
    "Only the owner can do this.",
  ],
  ["a refusal without any", refused({}), undefined],
])("shows %s, and nothing technical", (_name, failure, message) => {
  showFailure("Failed", failure);
  expect(showAlert).toHaveBeenLastCalledWith("Failed", message, undefined);
});

test("a request whose session has ended leaves no alert on the sign-in screen", () => {
  jest.mocked(showAlert).mockClear();
  showFailure("Failed", new CanceledError("The session of this request has ended"), "Try again");
  expect(showAlert).not.toHaveBeenCalled();
});
