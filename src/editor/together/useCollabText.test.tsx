// @vitest-environment jsdom
import { act, useEffect, useRef, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as Y from 'yjs';
import { fromBase64, toBase64 } from '../../platform/base64';
import { SHARED_TEXT } from '../../records/coediting';
import { useCollabText } from './useCollabText';

/** The backend: it answers with the shared text and hears every change, but never tells a page its own. */
const backend = vi.hoisted(() => ({
  answers: Promise.resolve(),
  state: null as Uint8Array | null,
}));

vi.mock('../../backend/client', () => ({
  async backendClient() {
    const channel = {
      on: () => channel,
      subscribe: (follow: (status: string) => void) => queueMicrotask(() => follow('SUBSCRIBED')),
      async send({ event, payload }: { event: string; payload: { u?: string } }) {
        if (event === 'update' && payload.u) {
          const change = fromBase64(payload.u);
          backend.state = Y.mergeUpdates([backend.state ?? new Uint8Array([0, 0]), change]);
        }
        return 'ok';
      },
    };
    return { realtime: { setAuth: async () => {} }, channel: () => channel };
  },
}));
vi.mock('../../backend/calls/documents', () => ({
  async documentYjsGet() {
    await backend.answers;
    return { state: toBase64(backend.state ?? new Uint8Array()), stale: false, content: null };
  },
  documentYjsSave: async () => ({}),
}));

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const doc = new Y.Doc();
  doc.getText(SHARED_TEXT).insert(0, 'Speaker A: 👋\nSpeaker B: chau');
  Object.assign(backend, { state: Y.encodeStateAsUpdate(doc), answers: Promise.resolve() });
});
afterEach(() => document.body.replaceChildren());

interface Person {
  name: string;
  canEdit: boolean;
  area: HTMLTextAreaElement;
  write(text: string): void;
}

function Transcript({ person }: { person: Person }) {
  const textareaRef = useRef<HTMLTextAreaElement>(null);
  const [value, setValue] = useState('Speaker A: 👋\nSpeaker B: chau');
  const { onLocalChange, remoteCursors } = useCollabText({
    enabled: true,
    entityId: 4,
    entityType: 'meeting_transcription',
    user: { name: person.name },
    canEdit: person.canEdit,
    value,
    onChange: setValue,
    textareaRef,
  });
  useEffect(() => {
    Object.assign(person, { write: onLocalChange, area: textareaRef.current });
  });
  const others = remoteCursors.map((cursor) => `${cursor.name} ${cursor.index}`).join();
  return <textarea ref={textareaRef} value={value} readOnly data-others={others} />;
}

/** A person who has the transcript open. */
async function open(name: string, canEdit = true): Promise<Person> {
  const person = { name, canEdit } as Person;
  const root = document.body.appendChild(document.createElement('div'));
  await act(async () => createRoot(root).render(<Transcript person={person} />));
  return person;
}

const settled = () => act(() => new Promise((resolve) => setTimeout(resolve, 20)));

test('two views of one text in a page keep in step, with the place where the other one is', async () => {
  const [ana, beto] = [await open('Ana'), await open('Beto')];
  await settled();
  ana.area.setSelectionRange(5, 5);
  await act(async () => ana.write('Lucía: 👋\nSpeaker B: chau'));
  await act(async () => beto.write('Lucía: 👍\nSpeaker B: chau'));
  await settled();
  expect([ana.area.value, beto.area.value]).toEqual(Array(2).fill('Lucía: 👍\nSpeaker B: chau'));
  expect(beto.area.dataset.others).toBe('Ana 5');
});

test('who names a speaker before the shared text has come writes no line twice', async () => {
  let answer = () => {};
  backend.answers = new Promise((resolve) => {
    answer = resolve;
  });
  const doc = new Y.Doc();
  Y.applyUpdate(doc, backend.state as Uint8Array);
  doc.getText(SHARED_TEXT).insert(doc.getText(SHARED_TEXT).length, '\nSpeaker A: ya voy');
  backend.state = Y.encodeStateAsUpdate(doc);

  const ana = await open('Ana');
  await act(async () => ana.write('Lucía: 👋\nSpeaker B: chau'));
  expect(ana.area.value).toBe('Lucía: 👋\nSpeaker B: chau');
  answer();
  await settled();
  expect(ana.area.value).toBe('Lucía: 👋\nSpeaker B: chau\nSpeaker A: ya voy');
});

test('who may only look sees the changes of others and makes none', async () => {
  const [ana, vera] = [await open('Ana'), await open('Vera', false)];
  await settled();
  await act(async () => vera.write('x'));
  await act(async () => ana.write('Speaker A: hola'));
  await settled();
  expect([ana.area.value, vera.area.value]).toEqual(['Speaker A: hola', 'Speaker A: hola']);
});
