// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest';
import { sendWindowEvent } from '../../../backend/windowEvents';
import type { DesktopBridge, DesktopUpdateDetail } from '../../../platform/desktopBridge';
import { setRecordingActive, shouldConfirmLeave } from '../../../platform/recordingGuard';
import { descargarActualizacion, reiniciarParaActualizar } from './actions';
import {
  estadoDeActualizacion,
  ocultarBarraDeActualizacion,
  suscribirActualizacion,
} from './store';

vi.hoisted(() => {
  const settings = { deployment: { productSiteUrl: 'https://quorvanelle.test/' } };
  document.body.innerHTML = `<script id="qv-settings" type="application/json">${JSON.stringify(settings)}</script>`;
});

const host = (operations: Partial<DesktopBridge>) => {
  window.quorvanelleDesktop = { isDesktop: true, ...operations };
};
afterEach(() => {
  delete window.quorvanelleDesktop;
  vi.restoreAllMocks();
});

const available = (detail: DesktopUpdateDetail) => sendWindowEvent('qv-update-available', detail);
const downloading = (detail: DesktopUpdateDetail) =>
  sendWindowEvent('qv-update-downloading', detail);
const ready = (detail: DesktopUpdateDetail) => sendWindowEvent('qv-update-ready', detail);

test('what the host told before anybody listened counts too', async () => {
  host({ getUpdateState: async () => ({ event: 'update-ready', payload: { version: '1.9.0' } }) });
  suscribirActualizacion(() => {});
  await vi.waitFor(() => expect(estadoDeActualizacion().fase).toBe('lista'));
});

test('an update never goes back, and a newer one takes its place', () => {
  const told = (tell: () => void) => {
    tell();
    const { fase, version, pct } = estadoDeActualizacion();
    return [fase, version, pct];
  };
  const v2 = { version: '2.0.0' };
  expect(told(() => downloading({ ...v2, pct: 40 }))).toEqual(['bajando', '2.0.0', 40]);
  expect(told(() => downloading({ ...v2, pct: 35 }))).toEqual(['bajando', '2.0.0', 40]);
  expect(told(() => ready(v2))).toEqual(['lista', '2.0.0', 0]);
  expect(told(() => available(v2))).toEqual(['lista', '2.0.0', 0]);
  ocultarBarraDeActualizacion();
  expect(told(() => available({ version: '2.1.0' }))).toEqual(['disponible', '2.1.0', 0]);
  expect(estadoDeActualizacion().barraOculta).toBe(false);
});

test('a restart asks during a recording, and protects the next one when nothing was installed', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const installUpdate = vi.fn(async () => Promise.reject(new Error('busy')));
  host({ installUpdate, preguntaAntesDeCortarGrabacion: true });
  setRecordingActive(true);
  const ask = vi.spyOn(window, 'confirm').mockReturnValue(false);
  expect(reiniciarParaActualizar()).toBe(false);
  expect(installUpdate).not.toHaveBeenCalled();

  ask.mockReturnValue(true);
  expect(reiniciarParaActualizar()).toBe(true);
  expect(shouldConfirmLeave()).toBe(false);
  await vi.waitFor(() => expect(shouldConfirmLeave()).toBe(true));
  host({ preguntaAntesDeCortarGrabacion: true });
  reiniciarParaActualizar();
  await vi.waitFor(() => expect(shouldConfirmLeave()).toBe(true));
  setRecordingActive(false);
});

const SITE = 'https://quorvanelle.test';
const INSTALLER = `${location.origin}/storage/v1/object/public/releases/Quorvanelle-Setup-2.1.0.exe`;

test.each([
  ['Win32', { url: SITE, version: '2.1.0' }, INSTALLER],
  ['MacIntel', { url: SITE, version: '2.1.0' }, `${SITE}/`],
  ['Win32', { url: SITE, version: '2.1' }, `${SITE}/`],
  ['Win32', { url: `${SITE}/betas`, version: '2.1.0' }, `${SITE}/betas`],
  ['Win32', { url: 'javascript:alert(1)', version: '2.1.0' }, undefined],
])('on %s the download of %j opens %s', async (platform, detail, address) => {
  vi.spyOn(navigator, 'platform', 'get').mockReturnValue(platform);
  const openOAuth = vi.fn();
  host({ openOAuth });
  available(detail);
  await descargarActualizacion();
  expect(openOAuth.mock.calls[0]?.[0]).toBe(address);
});
