import { bindSession } from "@/data/http";
import { offerRestore, repeatRestoreOffer, useRestoreOffer } from "./restoreOffer";

test("an offer without an answer is repeated at the next start, to its own account alone", async () => {
  let token = "mei";
  bindSession({ token: () => token, onRefused: () => {} });
  offerRestore("2027-03-31T08:00:00Z");
  const startAnew = async () => {
    useRestoreOffer.setState({ isOpen: false, scheduledDeletionAt: "" });
    await repeatRestoreOffer();
    return useRestoreOffer.getState();
  };
  expect(await startAnew()).toEqual({ isOpen: true, scheduledDeletionAt: "2027-03-31T08:00:00Z" });
  token = "kai";
  expect(await startAnew()).toEqual({ isOpen: false, scheduledDeletionAt: "" });
});
