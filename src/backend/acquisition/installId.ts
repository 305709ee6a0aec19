import { IS_NATIVE, isDesktopApp } from '../../platform/detect';
import { readText, writeText } from '../../platform/storage';

const STORAGE_KEY = 'qv_install_id';

/** A random id of this installation; a browser tab has none. */
export function getInstallId(): string | null {
  if (!IS_NATIVE && !isDesktopApp()) return null;
  const stored = readText(STORAGE_KEY);
  if (stored) return stored;
  const id = newUuid();
  return writeText(STORAGE_KEY, id) ? id : null;
}

/** The platform's generator is missing on pages served without encryption. */
function newUuid(): string {
  if (typeof crypto !== 'undefined' && crypto.randomUUID) return crypto.randomUUID();
  return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const digit = Math.floor(Math.random() * 16);
    return (place === 'x' ? digit : (digit & 3) | 8).toString(16);
  });
}
