import type { Rationale } from 'react-native';

import type { PermissionName } from './permissions';

// A browser asks by itself when the camera opens, and has nothing that the other permissions protect.
export const hasPermission = async (_name: PermissionName): Promise<boolean> => true;
export const requestPermission = async (_name: PermissionName, _rationale?: Rationale): Promise<boolean> => true;
