import { RELEASES_BASE_URL } from '../../../backend/downloads';
import { traducir } from '../../../i18n';
import { PRODUCT_SITE_URL } from '../../../platform/deployment';
import { desktopBridge } from '../../../platform/desktopBridge';
import { detectOs } from '../../../platform/detect';
import {
  isRecordingActive,
  restoreLeaveConfirm,
  skipLeaveConfirm,
} from '../../../platform/recordingGuard';
import { direccionSegura } from '../../../platform/safeAddress';
import { estadoDeActualizacion } from './store';

/** Restarts into the downloaded version. False when the person would rather go on recording. */
export function reiniciarParaActualizar(): boolean {
  if (isRecordingActive() && !window.confirm(traducir(RECORDING_QUESTION))) return false;
  skipLeaveConfirm();
  void install();
  return true;
}

const RECORDING_QUESTION =
  'Hay una grabación en curso. Si reiniciás ahora, se corta y el resto de la reunión no se transcribe. ¿Reiniciar igual?';

async function install() {
  try {
    const bridge = desktopBridge();
    if (!bridge?.installUpdate) throw new Error('The host offers no installation');
    await bridge.installUpdate();
  } catch (error) {
    // The page stays, and so must the question that protects its next recording.
    restoreLeaveConfirm();
    console.warn('[actualización] no se instaló', error);
  }
}

export async function descargarActualizacion(): Promise<void> {
  const address = direccionSegura(downloadAddress());
  if (!address) return;
  try {
    const bridge = desktopBridge();
    if (bridge?.openOAuth) await bridge.openOAuth(address);
    else window.open(address, '_blank', 'noopener');
  } catch (error) {
    console.warn('[actualización] no se abrió la descarga', error);
  }
}

/** Older hosts only name the web site; on Windows the installer itself is known. */
function downloadAddress(): string | null {
  const { url, version } = estadoDeActualizacion();
  const isSite = url !== null && withoutSlash(url) === withoutSlash(PRODUCT_SITE_URL);
  if (isSite && /^\d+\.\d+\.\d+$/.test(version ?? '') && detectOs() === 'windows') {
    return `${RELEASES_BASE_URL}/Quorvanelle-Setup-${version}.exe`;
  }
  return url;
}

const withoutSlash = (address: string) => address.replace(/\/$/, '');
