import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { useDispatch, useSelector } from 'react-redux';

import { reducers } from './reducers';

export { rnPersistor } from './persistor';

/** The one store. Screens read it through `useAppSelector`, everything else imports it. */
export const store = configureStore({
  reducer: combineReducers(reducers),
  // Slices may hold date values, and checking a large bill on every key stroke would slow down typing.
  middleware: (standard) => standard({ serializableCheck: false, immutableCheck: false }),
});

export type RootState = ReturnType<typeof store.getState>;
export type AppDispatch = typeof store.dispatch;
export const useAppSelector = useSelector.withTypes<RootState>();
export const useAppDispatch = useDispatch.withTypes<AppDispatch>();
