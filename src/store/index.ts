import { useDeferredValue } from 'react';
import { AppState } from 'react-native';
import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { useSelector } from 'react-redux';

import { keyValueStore } from '@/platform/keyValueStore';
import { takeTurn } from '@/platform/otherTabs';
import { protectedStore } from '@/platform/protectedStore';

import { createPersistor, restorable } from './persistor';
import { reducers } from './reducers';
import { keepReplacedBills } from './unsavedBills';

// Written inside the call below, its state would be typed as any.
const reducer = restorable(combineReducers(reducers));

/** The one store. What is drawn is read through `useAppSelector`, all else directly. */
export const store = configureStore({
  reducer,
  // Slices may hold date values, and checking a large bill at every key stroke would slow down typing.
  middleware: (standard) => standard({ serializableCheck: false, immutableCheck: false }),
});
keepReplacedBills(store);

export const rnPersistor = createPersistor(store, {
  keyValueStore,
  protectedStore,
  isInBackground: () => AppState.currentState === 'background',
  turn: takeTurn(() => rnPersistor.flush()),
});
AppState.addEventListener('change', (appState) => {
  if (appState !== 'active') void rnPersistor.flush();
});

export type RootState = ReturnType<typeof store.getState>;
export const useAppSelector = useSelector.withTypes<RootState>();

/**
 * For what only follows from the entries of a long bill: the field or button answers first, then this is drawn in
 * slices that leave room for other touches. What is saved is read from the store itself.
 */
export const useAppSelectorLater = <Selected>(select: (state: RootState) => Selected) => useDeferredValue(useAppSelector(select));
