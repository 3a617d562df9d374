import { Text } from 'react-native';

const Placeholder = () => <Text>Placeholder</Text>;

/** An application of the same frame without screens: what starting it costs at least. */
export const getScreen = () => Placeholder;
export const onboardingScreens = { ScrSplash: getScreen };
