import type { ComponentType } from 'react';
import { createNativeStackNavigator } from '@react-navigation/native-stack';

import { ScreenBoundary } from './ScreenBoundary';

const Stack = createNativeStackNavigator<Record<string, object | undefined>>();

type Props<Route> = { routes: readonly Route[]; getScreen: (route: Route) => ComponentType<any> };

export const ScreenStack = <Route extends string>({ routes, getScreen }: Props<Route>) => (
  <Stack.Navigator
    screenOptions={{ headerShown: false }}
    screenLayout={({ children }) => <ScreenBoundary>{children}</ScreenBoundary>}
  >
    {routes.map((name) => (
      <Stack.Screen key={name} name={name} getComponent={() => getScreen(name)} />
    ))}
  </Stack.Navigator>
);
