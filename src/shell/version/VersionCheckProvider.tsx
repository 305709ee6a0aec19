import { createContext, type ReactNode, use, useEffect, useState } from 'react';
import { isBetaTester, useAccountFlags, useAuth } from '../../backend/session';
import { IS_NATIVE } from '../../platform/detect';
import { isRecordingActive, onRecordingActiveChange } from '../../platform/recordingGuard';
import { useSinConexion } from '../../ui/OfflineBanner';
import { hardReload } from '../../ui/reload';
import { UpdateToast } from './UpdateToast';
import { VersionNotice } from './versionNotice';
import { watchVersion } from './watchVersion';

/** No service worker of the application's own takes part in updates, so this never changes. */
const VERSION_CHECK = { needRefresh: false, updateServiceWorker: () => undefined };
const VersionCheckContext = createContext(VERSION_CHECK);
export const useVersionCheck = () => use(VersionCheckContext);

/**
 * Offers to reload when the server holds a newer build, but never during a recording, nor without a
 * network to load it from.
 */
export function VersionCheckProvider({ children }: { children: ReactNode }) {
  const notice = useVersionNotice();
  const recording = useRecordingActive();
  const isOffline = useSinConexion();
  const isOffered = notice.due && !recording && !isOffline;
  return (
    <VersionCheckContext value={VERSION_CHECK}>
      {children}
      {isOffered && <UpdateToast onUpdate={hardReload} onHide={notice.hide} />}
    </VersionCheckContext>
  );
}

function useVersionNotice() {
  const { user } = useAuth();
  const account = useAccountFlags();
  const early = account.isAdmin || isBetaTester(account, user);

  const [due, setDue] = useState(false);
  const [notice] = useState(() => new VersionNotice(setDue));

  useEffect(() => notice.setEarly(early), [notice, early]);
  useEffect(() => {
    // The phone app is updated through its store.
    if (IS_NATIVE) return;
    const stopWatching = watchVersion(() => notice.newVersionSeen());
    return () => {
      stopWatching();
      notice.stop();
    };
  }, [notice]);

  return { due, hide: () => notice.hide() };
}

function useRecordingActive(): boolean {
  const [active, setActive] = useState(isRecordingActive);
  useEffect(() => onRecordingActiveChange(setActive), []);
  return active;
}
