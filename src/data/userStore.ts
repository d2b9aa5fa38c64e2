import { create } from "zustand";

interface UserState {
  userName: string;
  /** address of a picture, may be empty */
  avatar: string;
  /** the account id for reports and analytics */
  uid: string;
  setUserName(name: string): void;
  setUserProfile(profile: { name: string; avatar?: string | null; uid: string }): void;
  clearUser(): void;
}

const nobody = { userName: "", avatar: "", uid: "" };

/** Who is signed in, as the screens show them. In memory only. */
export const useUserStore = create<UserState>()((set) => ({
  ...nobody,
  setUserName: (userName) => set({ userName }),
  setUserProfile: ({ name, avatar, uid }) => set({ userName: name, avatar: avatar || "", uid }),
  clearUser: () => set(nobody),
}));
