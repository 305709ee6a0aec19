import { WifiOff } from 'lucide-react';
import { useSyncExternalStore } from 'react';
import { BACKEND_URL } from '../backend/config';
import { traducir } from '../i18n';
import { LAYERS } from './layers';
import styles from './OfflineBanner.module.css';
import { useTheme } from './theme';

/** Whether the backend can't be reached because the browser has no network. */
export function useSinConexion(): boolean {
  const isOffline = useSyncExternalStore(onNetworkChange, () => !navigator.onLine);
  return isOffline && !isLoopback(BACKEND_URL);
}

/** Covers the application while the browser has no network. */
export function OfflineBanner() {
  const isOffline = useSinConexion();
  const { isDark } = useTheme();
  if (!isOffline) return null;
  return (
    <div
      role="alert"
      className={styles.layer}
      style={{
        zIndex: LAYERS.offline,
        background: isDark ? 'rgba(6, 10, 20, 0.55)' : 'rgba(255, 255, 255, 0.55)',
      }}
    >
      <span className={`${styles.tile} qv-offline-icon`}>
        <WifiOff size={24} aria-hidden="true" />
      </span>
      <strong>{traducir('Sin conexión a internet')}</strong>
      <p>
        {traducir(
          'Quorvanelle necesita internet para sincronizar. Se reconecta sola apenas vuelva la señal.',
        )}
      </p>
    </div>
  );
}

/** A backend on this machine is reached without any network. */
export function isLoopback(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { hostname } = new URL(address);
  return /^(localhost|.+\.localhost|127(\.\d+){3}|\[::1\])$/.test(hostname);
}

function onNetworkChange(listener: () => void) {
  window.addEventListener('online', listener);
  window.addEventListener('offline', listener);
  return () => {
    window.removeEventListener('online', listener);
    window.removeEventListener('offline', listener);
  };
}
