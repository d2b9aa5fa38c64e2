import { SIGN_IN_CODE } from "../../backend/signIn/signIn";
import type { Person } from "./person";

export async function signInByEmail(person: Person, email: string) {
  await person.tap(/^I agree to the/);
  await person.tap("Continue with Email");
  await person.type("Email address", email);
  await person.tap("Get Code");
  await person.type("Verification code", SIGN_IN_CODE);
  await person.tap("Login");
}
