// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { onWindowEvent, sendWindowEvent } from '../../backend/windowEvents';
import { render } from '../../ui/testing';
import { type Grabador, useGrabador } from './useGrabador';

const platform = vi.hoisted(() => ({ HAY_APPS: false, IS_NATIVE: false, isIPad: false }));
vi.mock('../../platform/deployment', async (original) =>
  Object.defineProperty({ ...(await original<object>()) }, 'HAY_APPS', {
    get: () => platform.HAY_APPS,
  }),
);
vi.mock('../../platform/detect', async (original) =>
  Object.defineProperty(
    { ...(await original<object>()), isIPadApp: () => platform.isIPad },
    'IS_NATIVE',
    { get: () => platform.IS_NATIVE },
  ),
);

let grabador: Grabador;
const presentar = vi.fn();

function Host() {
  grabador = useGrabador(presentar);
  return null;
}

afterEach(() => {
  window.quorvanelleDesktop = undefined;
});

it.each([true, false])('a browser records where no application is offered (%s)', (isOffered) => {
  platform.HAY_APPS = isOffered;
  presentar.mockClear();
  render(<Host />);
  act(() => grabador.grabar());
  expect(presentar).toHaveBeenCalledTimes(isOffered ? 1 : 0);
  expect(grabador.grabando).toBe(!isOffered);
});

it.each([true, false])(
  'the apps of iPads (%s) and phones record, whatever is offered',
  (isIPad) => {
    Object.assign(platform, { HAY_APPS: true, IS_NATIVE: true, isIPad });
    presentar.mockClear();
    render(<Host />);
    act(() => grabador.grabar({ parentDocumentId: 3 }));
    expect(presentar).not.toHaveBeenCalled();
    expect((isIPad ? grabador.microfono : grabador.wsRec)?.parentDocId).toBe(3);
    Object.assign(platform, { IS_NATIVE: false, isIPad: false });
  },
);

it('a recording goes on whatever is asked for, and is announced when it is saved', async () => {
  const told: boolean[] = [];
  const setRecordingState = (recording: boolean) => void told.push(recording);
  window.quorvanelleDesktop = { isDesktop: true, setRecordingState };
  render(<Host />);
  act(() => grabador.grabar({ parentDocumentId: 3 }));
  act(() => grabador.onRecordingChange(true));
  act(() => grabador.onMeetingCreated({ id: 40 }));
  act(() => grabador.minimizar());
  act(() => sendWindowEvent('qv-start-recap'));
  expect(grabador.wsRec).toMatchObject({
    active: true,
    minimized: false,
    recording: true,
    parentDocId: 3,
    meetingId: 40,
  });
  expect(told).toEqual([false, true]);

  const heard: string[] = [];
  const stops = [
    onWindowEvent('qv:meeting-saved', () => heard.push('saved')),
    onWindowEvent('qv:select-meeting', ({ id }) => heard.push(`select ${id}`)),
  ];
  act(() => grabador.onSave({ meetingId: 40 }));
  for (const stop of stops) stop();
  expect(heard).toEqual(['saved', 'select 40']);
  expect(grabador.wsRec.active).toBe(false);
  expect(told).toEqual([false, true, false]);
});
