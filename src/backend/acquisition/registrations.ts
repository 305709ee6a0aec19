import { idiomaActual } from '../../i18n';
import { WEB_VERSION } from '../../platform/build';
import { pageCookies } from '../../platform/cookies';
import { platformDetail, platformName } from '../../platform/platformName';
import { readText, writeText } from '../../platform/storage';
import { analyticsAllowed } from '../analytics/consent';
import { callPublicFunction, callServerFunction } from '../caller';
import type { FunctionName, Sent } from '../contract';
import { storedAccessToken } from '../tokens';
import { analyticsIdsFromCookies } from './analyticsIds';
import { readFirstTouch } from './firstTouch';
import { detectInAppBrowser } from './inAppBrowser';
import { getInstallId } from './installId';

/** What sign-up and the workspace service learn about where a person came from. */
export function acquisitionPayload(): Record<string, unknown> {
  const payload: Record<string, unknown> = { ...readFirstTouch() };
  try {
    payload.consiente = analyticsAllowed();
    payload.plataforma = platformName();
    const browser = detectInAppBrowser(navigator.userAgent);
    if (browser) payload.navegador = browser;
    Object.assign(payload, analyticsIdsFromCookies(pageCookies()));
    const installId = getInstallId();
    if (installId) payload.install_id = installId;
  } catch {
    // What was gathered so far is still worth sending.
  }
  return payload;
}

export async function registrarOrigenUnaVez(
  token: string | null,
  userId: string | null,
): Promise<void> {
  if (!token || !userId) return;
  await registerOnce(`qv_origen_avisado:${userId}`, '1', () =>
    registerAs(token, 'registrar-origen', { payload: acquisitionPayload() }),
  );
}

export async function registrarPlataformaDiaria(
  token: string | null,
  userId?: string | null,
): Promise<void> {
  if (!token) return;
  const plataforma = platformDetail();
  const key = `qv_plataforma_avisada:${plataforma}${userId ? `:${userId}` : ''}`;
  await registerOnce(key, todayUtc(), () =>
    registerAs(token, 'registrar-plataforma', {
      plataforma,
      version: WEB_VERSION,
      idioma: idiomaActual(),
      timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    }),
  );
}

/** Counts one opening a day of an installed app, signed in or not. */
export async function registrarAperturaDiaria(): Promise<void> {
  const installId = getInstallId();
  if (!installId) return;
  await registerOnce('qv_apertura_avisada', todayUtc(), async () => {
    const reply = await callPublicFunction('/registrar-apertura', 'POST', {
      install_id: installId,
      plataforma: platformName(),
      app_version: WEB_VERSION,
      idioma: idiomaActual().slice(0, 2) || null,
    });
    return reply.success === true;
  });
}

/** Leaves a mark once the backend recorded the fact; a failure leaves none, so the next occasion tries again. */
async function registerOnce(
  key: string,
  mark: string,
  register: () => Promise<boolean>,
): Promise<void> {
  if (readText(key) === mark) return;
  const wasSignedIn = storedAccessToken() !== null;
  try {
    const isRegistered = await register();
    // Whoever signed out meanwhile leaves nothing here, not even that they were here.
    const hasLeft = wasSignedIn && storedAccessToken() === null;
    if (isRegistered && !hasLeft) writeText(key, mark);
  } catch {
    // Nobody waits for a registration.
  }
}

async function registerAs<Name extends FunctionName, Given extends object>(
  token: string,
  name: Name,
  body: Sent<Name, Given>,
): Promise<true> {
  await callServerFunction(name, body, token);
  return true;
}

const todayUtc = () => new Date().toISOString().slice(0, 10);
