import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ChannelMember } from '../../backend/pageChannel';
import { createMirror } from './createMirror';

/** A channel on which everybody hears everybody else. */
const seats = vi.hoisted(() => new Map<ChannelMember, { record?: object; isAsleep?: boolean }>());

vi.mock('../../backend/pageChannel', () => ({
  sesionDePresencia: 'own',
  enterChannel(_name: string, member: ChannelMember) {
    const seat: { record?: object; isAsleep?: boolean } = {};
    seats.set(member, seat);
    queueMicrotask(() => member.onJoined?.(false));
    return {
      async say(event: string, payload: unknown) {
        for (const [other, { isAsleep }] of seats) {
          if (other !== member && !isAsleep) other.hear(event, payload);
        }
        return true;
      },
      show(record: object) {
        seat.record = record;
        tellPresence();
      },
      leave() {
        seats.delete(member);
        tellPresence();
      },
    };
  },
}));

function tellPresence() {
  const records = [...seats.values()].flatMap(({ record, isAsleep }) =>
    record && !isAsleep ? [record] : [],
  );
  for (const [member, { isAsleep }] of seats) if (!isAsleep) member.onPresence?.(records);
}

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  seats.clear();
});
afterEach(() => vi.useRealTimers());

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

async function recording() {
  const callbacks = { onCommand: vi.fn(), onRemoteNotes: vi.fn() };
  const source = createMirror('source');
  source.join('ana');
  await pass(0);
  source.startSource({ title: 'Semanal', workspaceId: 'w' }, callbacks);
  return { source, callbacks };
}

async function page(session: string) {
  const mirror = createMirror(session);
  const leave = mirror.join('ana');
  await pass(0);
  return { mirror, leave };
}

test('whoever comes later sees the recording with all that was said, and steers it', async () => {
  const { source, callbacks } = await recording();
  source.updateSource({ transcript: 'Buen día', notes: '[1]' });
  const { mirror, leave } = await page('watcher');
  expect(mirror.getState()).toMatchObject({
    peer: { session: 'source', title: 'Semanal', workspace_id: 'w', started_at: 1_000_000 },
    transcript: 'Buen día',
    notes: '[1]',
    isSource: false,
  });
  mirror.sendCommand('mute');
  expect(callbacks.onCommand).toHaveBeenCalledExactlyOnceWith('mute');

  leave();
  expect(mirror.getState()).toMatchObject({ peer: null, transcript: '', notes: '' });
});

test('notes are said after a pause, and not back to whoever typed them', async () => {
  const { source, callbacks } = await recording();
  const { mirror } = await page('watcher');
  const heard = vi.fn();
  mirror.subscribe(() => heard(mirror.getState().notes));
  mirror.setNotes('a');
  await pass(200);
  mirror.setNotes('ab');
  await pass(240);
  expect(callbacks.onRemoteNotes).not.toHaveBeenCalled();
  await pass(10);
  expect(callbacks.onRemoteNotes).toHaveBeenCalledExactlyOnceWith('ab');
  heard.mockClear();
  source.updateSource({ notes: 'ab' });
  await pass(1000);
  expect(heard).not.toHaveBeenCalled();
  source.updateSource({ notes: 'abc' });
  await pass(250);
  expect(mirror.getState().notes).toBe('abc');
});

test('what both wrote while they could not hear each other stays', async () => {
  const line = (id: string, text: string) => ({ id, type: 'paragraph', content: text });
  const notes = (...lines: object[]) => JSON.stringify(lines);
  const { source, callbacks } = await recording();
  source.updateSource({ notes: notes(line('a', 'Uno')) });
  const { mirror } = await page('watcher');
  const members = [...seats.keys()];
  for (const member of members) member.onLost?.();
  source.updateSource({ notes: notes(line('a', 'Uno y más')) });
  mirror.setNotes(notes(line('a', 'Uno'), line('b', 'Dos')));
  await pass(1000);
  expect(callbacks.onRemoteNotes).not.toHaveBeenCalled();

  for (const member of members) member.onJoined?.(true);
  await pass(1000);
  const both = notes(line('a', 'Uno y más'), line('b', 'Dos'));
  expect(callbacks.onRemoteNotes).toHaveBeenLastCalledWith(both);
  expect(mirror.getState().notes).toBe(both);
});

test('a recording stays in sight while the channel comes back, page by page', async () => {
  await recording();
  const { mirror } = await page('watcher');
  const watcher = [...seats.keys()].at(-1);
  watcher?.onLost?.();
  watcher?.onJoined?.(true);
  watcher?.onPresence?.([]);
  expect(mirror.getState().peer).toMatchObject({ session: 'source' });
  await pass(20_000);
  expect(mirror.getState().peer).toBe(null);
});

test('a computer that slept is told to stop when it wakes up, and its next recording goes on', async () => {
  const { source, callbacks } = await recording();
  const { mirror } = await page('watcher');
  const [sleeper] = seats.values();
  if (sleeper) sleeper.isAsleep = true;
  mirror.sendCommand('stop');
  expect(mirror.getState().stop).toEqual({ session: 'source', estado: 'enviado' });
  await pass(8000);
  expect(mirror.getState().stop?.estado).toBe('sin_respuesta');
  tellPresence();
  await pass(60_000);
  expect(callbacks.onCommand).not.toHaveBeenCalled();

  if (sleeper) sleeper.isAsleep = false;
  tellPresence();
  await pass(5000);
  expect(callbacks.onCommand).toHaveBeenCalledWith('stop');
  source.stopSource();
  expect(mirror.getState()).toMatchObject({ peer: null, stop: null });

  const next = { onCommand: vi.fn(), onRemoteNotes: vi.fn() };
  source.startSource({ title: '', workspaceId: 'w' }, next);
  await pass(60_000);
  expect(next.onCommand).not.toHaveBeenCalled();
});

test('a stop reaches the recording that was meant alone', async () => {
  const { callbacks } = await recording();
  const { mirror } = await page('watcher');
  const other = { onCommand: vi.fn(), onRemoteNotes: vi.fn() };
  const { mirror: second } = await page('second');
  second.startSource({ title: 'Otra', workspaceId: 'v' }, other);
  mirror.sendCommand('stop');
  expect(mirror.getState().peer?.session).toBe('second');
  expect(other.onCommand).toHaveBeenCalledWith('stop');
  expect(callbacks.onCommand).not.toHaveBeenCalled();
});
