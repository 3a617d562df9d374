import { Text } from 'react-native';

export function AppWrapper() {
  return <Text>Orvanta</Text>;
}
