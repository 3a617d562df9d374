import { Linking } from 'react-native';

/** The phone's page with the permissions of this application. */
export const canOpenSettingsPage = true;
export const openSettingsPage = () => Linking.openSettings();
