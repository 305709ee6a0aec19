import { beforeEach, expect, it, vi } from 'vitest';
import { createMeeting, updateMeeting } from '../../backend/calls/recaps';
import { transcribirVentana } from '../../backend/calls/speech';
import type { Meeting } from '../../records/meeting';
import { createDiarizacion } from '../speakers/diarizacion';
import { detectsSpeakers } from '../speakers/models';
import { saveNotes } from './notes';
import { createRun } from './run';
import type { RecordingSettings } from './types';

vi.mock('../../backend/calls/recaps');
vi.mock('../../backend/calls/speech');
vi.mock('./notes');
vi.mock('../speakers/diarizacion');
vi.mock('../speakers/models');
vi.mock('../transcript/voiceActivity', () => ({
  prepararDeteccionDeVoz: () => () => {},
  detectarVoz: async () => ({ voz: true }),
}));
vi.mock('../voice/ownVoice', () => ({
  ownVoice: {
    prepareVoiceFingerprint() {},
    hasVoiceFingerprint: () => false,
    calibrateOwnVoice: () => null,
  },
}));

const recap = { id: 7 } as Meeting;
beforeEach(() => {
  vi.stubGlobal('navigator', {});
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.mocked(createMeeting).mockResolvedValue(recap);
  vi.mocked(updateMeeting).mockResolvedValue(recap);
});

function newRun(settings: Partial<RecordingSettings>) {
  const nothing = () => {};
  return createRun({
    workspaceId: 'a',
    say: nothing,
    onCreated: nothing,
    onText: nothing,
    onWorking: nothing,
    onSpeech: nothing,
    onShutOut: async () => {},
    read: () => ({ title: 'Semanal', workspaceId: 'a', ...settings }) as RecordingSettings,
  });
}

it('every save tells how far its words reach, so that none is added again later', async () => {
  let said = 0;
  vi.mocked(transcribirVentana).mockImplementation(async () => {
    // By then the last save is done.
    await new Promise((resolve) => setTimeout(resolve));
    const text = `la parte ${++said} de la reunión`;
    return { text, segments: [], words: [], language: 'es' };
  });

  const run = newRun({});
  for (const second of [0, 1, 2, 3]) run.enqueueWindow(new Blob(), second);
  expect(await run.finish()).toBe(7);

  let [transcription, heard] = ['', -1];
  const saves = vi.mocked(updateMeeting).mock.calls.map(([, fields]) => {
    transcription = fields.transcription ?? transcription;
    heard = fields.heard_until ?? heard;
    return [transcription.match(/parte/g)?.length ?? 0, heard + 1];
  });
  expect(saves.at(-1)).toEqual([4, 4]);
  for (const [parts, seconds] of saves) expect(parts).toBe(seconds);
});

it('whoever clears all notes keeps the last ones', async () => {
  const notes = (text: string) => JSON.stringify([{ type: 'paragraph', content: text }]);
  const settings = { notes: '' };
  const run = newRun(settings);
  await run.writer.open();
  run.begin();
  for (const text of ['Uno', '']) {
    settings.notes = notes(text);
    run.keepNotes();
  }
  expect(vi.mocked(saveNotes).mock.calls).toEqual([[7, notes('Uno')]]);
});

it('a translation stays one: nobody transcribes the recording again to tell who speaks', () => {
  vi.mocked(detectsSpeakers).mockReturnValue(true);
  newRun({ translateTo: '' });
  expect(createDiarizacion).toHaveBeenCalledTimes(1);
  newRun({ translateTo: 'en' });
  expect(createDiarizacion).toHaveBeenCalledTimes(1);
});
