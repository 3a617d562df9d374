import { createContext } from 'react';

/** Whether the fields inside can only be read: their form is not the user's to save. */
export const ReadOnly = createContext(false);
