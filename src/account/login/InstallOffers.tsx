import { useEffect, useState } from 'react';
import { trackFunnelEvent } from '../../backend/analytics';
import {
  type DesktopDownload,
  fetchWindowsDownload,
  SIGN_IN_DOWNLOADS,
} from '../../backend/downloads';
import { traducir } from '../../i18n';
import { HAY_APPS } from '../../platform/deployment';
import {
  detectOs,
  IS_NATIVE,
  isDesktopHostUserAgent,
  isInstalledPwa,
  isTablet,
} from '../../platform/detect';
import styles from './InstallOffers.module.css';
import { useInstallPrompt } from './useInstallPrompt';

/** The application to keep: installed from the browser on a tablet, from a file on a computer. */
export function InstallOffers() {
  const install = useInstallPrompt();
  if (isTablet()) {
    if (isInstalledPwa() || IS_NATIVE) return null;
    return install ? <InstallButton onInstall={install} /> : <HomeScreenHint />;
  }
  if (!HAY_APPS || isDesktopHostUserAgent()) return null;
  const os = detectOs();
  if (os === 'mac') return <MacDownload />;
  if (os === 'windows') return <WindowsDownload />;
  return null;
}

function InstallButton({ onInstall }: { onInstall: () => void }) {
  return (
    <button type="button" className={styles.offer} onClick={onInstall}>
      {traducir('Instalar la app')}
    </button>
  );
}

function HomeScreenHint() {
  return (
    <p className={styles.help}>
      {traducir('Para tenerla como app:')}{' '}
      <strong>{traducir('Compartir → Agregar a inicio')}</strong>
    </p>
  );
}

function MacDownload() {
  const { url, version } = SIGN_IN_DOWNLOADS.mac;
  return (
    <div>
      <DownloadLink os="mac" url={url}>
        {traducir('Descargar para macOS (v{{version}})', { version })}
      </DownloadLink>
      <p className={styles.help}>
        {traducir('Si macOS bloquea la app:')} <strong>{traducir('clic derecho → Abrir')}</strong>
        <br />
        {traducir('o System Settings → Privacy & Security →')} "Open Anyway"
      </p>
    </div>
  );
}

function WindowsDownload() {
  const [{ url, version }, setDownload] = useState<DesktopDownload>(SIGN_IN_DOWNLOADS.windows);
  useEffect(() => {
    void fetchWindowsDownload(SIGN_IN_DOWNLOADS.windows).then(
      (newest) => newest && setDownload(newest),
    );
  }, []);
  return (
    <div>
      <DownloadLink os="windows" url={url}>
        {traducir('Descargar para Windows (v{{version}})', { version })}
      </DownloadLink>
      <p className={styles.help}>
        {traducir('Si Windows muestra SmartScreen:')}{' '}
        <strong>{traducir('Más información → Ejecutar de todas formas')}</strong>
      </p>
    </div>
  );
}

interface DownloadLinkProps {
  os: 'mac' | 'windows';
  url: string;
  children: string;
}

function DownloadLink({ os, url, children }: DownloadLinkProps) {
  return (
    <a
      className={styles.offer}
      href={url}
      download
      onClick={() => trackFunnelEvent('app_download', { os, desde: 'login' })}
    >
      {children}
    </a>
  );
}
