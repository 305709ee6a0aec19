// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { onWindowEvent, type WindowEvents } from '../../../backend/windowEvents';
import { cambiarIdioma } from '../../../i18n';
import { click, fire, render } from '../../../ui/testing';
import { PildorasDeTrabajos } from './PildorasDeTrabajos';
import { useTrabajos } from './useTrabajos';

cambiarIdioma('es', { reload: false });
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

const setActiveTab = vi.fn();
let jobs: ReturnType<typeof useTrabajos>;

function Notices() {
  jobs = useTrabajos({ setActiveTab, setPulseSubtab: () => {} });
  return (
    <PildorasDeTrabajos
      trabajos={jobs}
      quickJob={null}
      onCerrarQuickJob={() => {}}
      setActiveTab={setActiveTab}
    />
  );
}

function shown() {
  const { container } = render(<Notices />);
  return {
    texts: () => [...container.querySelectorAll('[role=status]')].map((text) => text.textContent),
    wait: (seconds: number) => act(() => vi.advanceTimersByTime(seconds * 1000)),
    see: () => click(container.querySelector('button') as Element),
  };
}
const send = <Name extends keyof WindowEvents>(name: Name, detail: WindowEvents[Name]) =>
  fire(window, new CustomEvent(name, { detail }));

test('a summary is told until shortly after its end, and leads to its recap', () => {
  const { texts, wait, see } = shown();
  send('qv:summary-done', { meetingId: 1 });
  expect(texts()).toEqual([]);

  send('qv:summary-start', { meetingId: 1, meetingName: 'Norte' });
  send('qv:summary-done', { meetingId: 2 });
  expect(texts()).toEqual(['Generando resumen… · Norte']);
  send('qv:summary-done', { meetingId: 1, meetingName: 'Norte: precios' });
  expect(texts()).toEqual(['Resumen listo · Norte: precios']);
  wait(7);
  send('qv:summary-start', { meetingId: 3 });
  wait(2);
  expect(texts()).toEqual(['Generando resumen… · Reunión']);

  const opened: unknown[] = [];
  const stop = onWindowEvent('qv:select-meeting', ({ id }) => opened.push(id));
  send('qv:summary-done', { meetingId: 3 });
  see();
  stop();
  expect([opened, texts()]).toEqual([[3], []]);
  expect(setActiveTab).toHaveBeenLastCalledWith('transcriber');
});

const DOCUMENT = { documentId: 1 };
const RECORDING = { recording: 'a', meetingName: 'Norte' };
const IMAGE = { name: 'Pizarra', mode: 'document', message: '' };
const digest = (...state: [boolean, boolean?]) =>
  act(() => jobs.handleReportGeneratingChange(...state));

test.each([
  {
    what: 'a document',
    start: () => send('qv:doc-gen-start', DOCUMENT),
    ends: [
      [() => send('qv:doc-gen-done', DOCUMENT), 'Contenido listo · Documento', 6],
      [() => send('qv:doc-gen-error', DOCUMENT), 'No se pudo generar el contenido', 4],
    ],
  },
  {
    what: 'a transcript',
    start: () => send('qv:transcript-start', RECORDING),
    ends: [
      [
        () => send('qv:transcript-done', { ...RECORDING, meetingId: 1 }),
        'Transcripción completa · Norte',
        8,
      ],
      [
        () =>
          send('qv:transcript-done', {
            ...RECORDING,
            meetingId: 1,
            brokeOffAt: new Date(2027, 0, 4, 10, 42).getTime(),
          }),
        'La grabación se cortó a las 10:42: está todo lo que se dijo hasta ahí · Norte',
        null,
      ],
      [
        () => send('qv:transcript-error', RECORDING),
        'Falta una parte de la transcripción: se completa sola más tarde · Norte',
        8,
      ],
    ],
  },
  {
    what: 'an image',
    start: () => send('qv:handwritten-start', IMAGE),
    ends: [
      [() => send('qv:handwritten-error', IMAGE), 'No se pudo procesar la imagen', 6],
      [() => send('qv:handwritten-done', IMAGE), 'Documento listo · Pizarra', null],
      [
        () => send('qv:handwritten-done', { ...IMAGE, withoutWords: 'Falta el modelo' }),
        'Documento listo, sin el texto de la foto · Falta el modelo',
        null,
      ],
    ],
  },
  {
    what: 'a digest',
    start: () => digest(true),
    ends: [
      [() => digest(false, true), 'Digest listo', 8],
      [() => digest(false, false), 'No se pudo generar el reporte', 8],
    ],
  },
] as const)('the notice of $what tells how it ended, for a while', ({ start, ends }) => {
  const { texts, wait } = shown();
  for (const [end, text, seconds] of ends) {
    start();
    end();
    wait((seconds ?? 3600) - 0.001);
    expect(texts()).toEqual([text]);
    wait(0.001);
    expect(texts()).toEqual(seconds ? [] : [text]);
  }
});
