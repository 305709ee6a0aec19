import { traducir } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import { nativePlugin } from '../../platform/nativeShell';
import { removeKey, writeText } from '../../platform/storage';

/**
 * The phone app's own lock: the device's biometry, or its passcode, before the account shows. The
 * lock belongs to one person of the device. Nothing here ever fails; where there is no phone app
 * every answer is as if no lock existed.
 */

export type BiometryKind =
  | 'none'
  | 'touchId'
  | 'faceId'
  | 'fingerprintAuthentication'
  | 'faceAuthentication'
  | 'irisAuthentication';

interface BiometricPlugin {
  checkBiometry(): Promise<{ isAvailable: boolean; biometryType: BiometryKind }>;
  authenticate(options: {
    reason: string;
    cancelTitle: string;
    androidTitle: string;
    allowDeviceCredential: boolean;
    iosFallbackTitle: string;
  }): Promise<void>;
}

interface PreferencesPlugin {
  get(options: { key: string }): Promise<{ value: string | null }>;
  set(options: { key: string; value: string }): Promise<void>;
  remove(options: { key: string }): Promise<void>;
}

export const APP_LOCK_WAIT_MS = 60_000;

const ENABLED = 'qv.appLock.enabled';
const OWNER = 'qv.appLock.user';

export async function appLockAvailability(): Promise<{ available: boolean; label: string | null }> {
  try {
    const { isAvailable, biometryType } = await biometry().checkBiometry();
    return { available: isAvailable, label: biometryLabel(biometryType) };
  } catch {
    return { available: false, label: null };
  }
}

export async function isAppLockEnabled(): Promise<boolean> {
  return (await stored(ENABLED)) === '1';
}

/** Whose lock is on, as last heard of: the page must be covered at once when the app is left. */
let knownOwner: string | null = null;

export const isKnownToLock = (userId: string | null | undefined): boolean =>
  Boolean(userId) && knownOwner === userId;

/** A lock that was turned on without an owner becomes that of the first person asked about. */
export async function shouldLockForUser(userId: string | null | undefined): Promise<boolean> {
  const locks = await locksFor(userId);
  knownOwner = locks && userId ? userId : null;
  return locks;
}

async function locksFor(userId: string | null | undefined): Promise<boolean> {
  if (!userId || !(await isAppLockEnabled())) return false;
  const owner = await stored(OWNER);
  if (owner) return owner === userId;
  return store(OWNER, userId);
}

/** Answers whether it was done; turning the lock on takes the person's own confirmation. */
export async function setAppLockEnabled(enable: boolean, userId?: string | null): Promise<boolean> {
  if (enable) {
    const reason = traducir('Confirmá tu identidad para activar el bloqueo');
    if (!(await authenticateAppLock(reason))) return false;
  }
  const written = await store(ENABLED, enable ? '1' : '0');
  const isDone = written && (await store(OWNER, enable ? (userId ?? '') : null));
  if (isDone) knownOwner = enable ? (userId ?? null) : null;
  return isDone;
}

export async function authenticateAppLock(
  reason = traducir('Desbloqueá Quorvanelle'),
): Promise<boolean> {
  if (!IS_NATIVE) return true;
  try {
    await biometry().authenticate({
      reason,
      cancelTitle: traducir('Cancelar'),
      androidTitle: 'Quorvanelle',
      allowDeviceCredential: true,
      iosFallbackTitle: traducir('Usar código'),
    });
    return true;
  } catch {
    return false;
  }
}

/** As the device's makers call it; empty where there is none. */
export const biometryName = (kind: BiometryKind): string => BIOMETRY_NAMES[kind] ?? '';

const BIOMETRY_NAMES: Partial<Record<BiometryKind, string>> = {
  touchId: 'Touch ID',
  faceId: 'Face ID',
  fingerprintAuthentication: 'Fingerprint Authentication',
  faceAuthentication: 'Face Authentication',
  irisAuthentication: 'Iris Authentication',
};

export function biometryLabel(kind: BiometryKind): string {
  switch (kind) {
    case 'fingerprintAuthentication':
      return traducir('Huella');
    case 'faceAuthentication':
      return traducir('Reconocimiento facial');
    case 'irisAuthentication':
      return 'Iris';
    default:
      return biometryName(kind) || traducir('Biometría');
  }
}

function biometry(): BiometricPlugin {
  return required(nativePlugin<BiometricPlugin>('BiometricAuth'));
}

async function stored(key: string): Promise<string | null> {
  try {
    return (await required(nativePlugin<PreferencesPlugin>('Preferences')).get({ key })).value;
  } catch {
    return null;
  }
}

/** Null removes the key. */
async function store(key: string, value: string | null): Promise<boolean> {
  if (!IS_NATIVE) return value === null ? removeKey(key) : writeText(key, value);
  try {
    const preferences = required(nativePlugin<PreferencesPlugin>('Preferences'));
    await (value === null ? preferences.remove({ key }) : preferences.set({ key, value }));
    return true;
  } catch {
    return false;
  }
}

function required<Plugin>(plugin: Plugin | null): Plugin {
  if (!plugin) throw new Error('The phone app lacks a plugin');
  return plugin;
}
