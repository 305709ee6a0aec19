import { useEffect } from 'react';
import { desktopBridge } from '../../../platform/desktopBridge';

/** The desktop host shows other menus to somebody who is signed in. */
export function useDesktopAuthState(signedIn: boolean) {
  useEffect(() => {
    tellHost(signedIn).catch(() => {});
  }, [signedIn]);
}

async function tellHost(signedIn: boolean) {
  await desktopBridge()?.setAuthState?.(signedIn);
}
