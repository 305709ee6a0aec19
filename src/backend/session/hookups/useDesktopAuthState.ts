import { useEffect } from 'react';
import { askHost } from '../../../platform/desktopBridge';

/** The desktop host shows other menus to somebody who is signed in. */
export function useDesktopAuthState(signedIn: boolean) {
  useEffect(() => {
    void askHost((host) => host.setAuthState?.(signedIn));
  }, [signedIn]);
}
