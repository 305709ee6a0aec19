import { useSyncExternalStore } from 'react';
import { isPageOpen, onPageOpen } from '../platform/firstScreen';

/** Whether what nobody waits for may begin: while the page is being opened, it would be in the way. */
export const useIsPageOpen = (): boolean => useSyncExternalStore(onPageOpen, isPageOpen);
