import { useEffect, useState } from 'react';
import {
  DESKTOP_DOWNLOADS,
  type DesktopDownload,
  desktopDownloadFor,
  fetchMacDownload,
  fetchWindowsDownload,
} from './index';

/** What to offer on this computer. The newest versions come as soon as their manifests say which these are. */
export function useDownloads(): DesktopDownload[] {
  const [downloads, setDownloads] = useState<DesktopDownload[]>([
    DESKTOP_DOWNLOADS.mac,
    DESKTOP_DOWNLOADS.windows,
  ]);
  useEffect(() => {
    const take = (newest: DesktopDownload | null) => {
      if (!newest) return;
      setDownloads((current) => current.map((each) => (each.os === newest.os ? newest : each)));
    };
    void fetchMacDownload().then(take);
    void fetchWindowsDownload().then(take);
  }, []);
  const own = desktopDownloadFor();
  return own ? downloads.filter(({ os }) => os === own.os) : downloads;
}
