import { createContext, useContext } from 'react';

/** Whether the section around is the one that people see: a hidden one stays mounted. */
export const ShownContext = createContext(true);

export const useIsShown = (): boolean => useContext(ShownContext);
