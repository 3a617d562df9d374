import { AppRegistry } from 'react-native';
import { registerRootComponent } from 'expo';

import { AppWrapper } from './AppWrapper';

AppRegistry.registerComponent('orvanta', () => AppWrapper);
registerRootComponent(AppWrapper);
