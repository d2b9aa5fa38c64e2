import AsyncStorage from "@react-native-async-storage/async-storage";
import { createBottomTabNavigator } from "@react-navigation/bottom-tabs";
import { NavigationContainer } from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { QueryClient, useQuery } from "@tanstack/react-query";
import { PersistQueryClientProvider } from "@tanstack/react-query-persist-client";
import axios from "axios";
import Star from "lucide-react-native/icons/star";
import { lazy, Suspense } from "react";
import { Pressable, Text } from "react-native";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { create } from "zustand";
import { createJSONStorage, persist } from "zustand/middleware";

const Stack = createNativeStackNavigator();
const Tabs = createBottomTabNavigator();
const queryClient = new QueryClient();
const persister = { persistClient() {}, removeClient() {}, restoreClient: async () => undefined };
const useSession = create(
  persist(() => ({ token: "" }), { name: "bare", storage: createJSONStorage(() => AsyncStorage) }),
);

const BareList = lazy(async () => ({ default: (await import("./BareList")).BareList }));

/** The libraries that the app starts with and next to nothing else: what `npm run bench` compares the app with. */
export function BareApp() {
  return (
    <SafeAreaProvider>
      <PersistQueryClientProvider client={queryClient} persistOptions={{ persister }}>
        <NavigationContainer>
          <Stack.Navigator>
            <Stack.Screen name="Main" component={MainTabs} />
          </Stack.Navigator>
        </NavigationContainer>
      </PersistQueryClientProvider>
    </SafeAreaProvider>
  );
}

function MainTabs() {
  return (
    <Tabs.Navigator screenOptions={{ tabBarIcon: () => <Star /> }}>
      <Tabs.Screen name="Start" component={StartScreen} />
      <Tabs.Screen name="List" component={ListScreen} />
    </Tabs.Navigator>
  );
}

function StartScreen() {
  const token = useSession((session) => session.token);
  const flags = useQuery({
    queryKey: ["flags"],
    queryFn: async () => (await axios.get("/api/public/config/v1/feature-flags")).data,
  });
  return (
    <Pressable role="button">
      <Text>{token || flags.isFetched ? "Ready" : "Start"}</Text>
    </Pressable>
  );
}

function ListScreen() {
  return (
    <Suspense>
      <BareList />
    </Suspense>
  );
}
