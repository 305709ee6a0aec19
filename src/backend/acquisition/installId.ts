import { IS_NATIVE, isDesktopApp } from '../../platform/detect';
import { readText, writeText } from '../../platform/storage';
import { newUuid } from '../../platform/uuid';

const STORAGE_KEY = 'qv_install_id';

/** A random id of this installation; a browser tab has none. */
export function getInstallId(): string | null {
  if (!IS_NATIVE && !isDesktopApp()) return null;
  const stored = readText(STORAGE_KEY);
  if (stored) return stored;
  const id = newUuid();
  return writeText(STORAGE_KEY, id) ? id : null;
}
