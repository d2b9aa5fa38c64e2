import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useRef, useState } from "react";
import { getInbox } from "./api";

/** How many messages wait, asked for at each look at the screen. The inbox tells when it knows better. */
export function useUnreadCount(isLoggedIn: boolean) {
  const [count, setCount] = useState(0);
  const news = useRef(0);

  const tell = useCallback((known: number) => {
    news.current += 1;
    setCount(known);
  }, []);

  useFocusEffect(
    useCallback(() => {
      if (!isLoggedIn) return tell(0);
      const before = news.current;
      getInbox(1, 1).then(
        ({ unreadCount }) => {
          // The inbox was opened meanwhile.
          if (news.current === before) tell(unreadCount);
        },
        () => {},
      );
    }, [isLoggedIn, tell]),
  );

  return [count, tell] as const;
}
