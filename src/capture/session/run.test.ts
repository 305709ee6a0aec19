import { expect, it, vi } from 'vitest';
import { createMeeting, updateMeeting } from '../../backend/calls/recaps';
import { transcribirVentana } from '../../backend/calls/speech';
import type { Meeting } from '../../records/meeting';
import { createRun } from './run';
import type { RecordingSettings } from './types';

vi.mock('../../backend/calls/recaps');
vi.mock('../../backend/calls/speech');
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

it('every save tells how far its words reach, so that none is added again later', async () => {
  vi.stubGlobal('navigator', {});
  vi.spyOn(console, 'warn').mockReturnValue();
  const recap = { id: 7 } as Meeting;
  vi.mocked(createMeeting).mockResolvedValue(recap);
  vi.mocked(updateMeeting).mockResolvedValue(recap);
  let said = 0;
  vi.mocked(transcribirVentana).mockImplementation(async () => {
    // By then the last save is done.
    await new Promise((resolve) => setTimeout(resolve));
    const text = `la parte ${++said} de la reunión`;
    return { text, segments: [], words: [], language: 'es' };
  });

  const nothing = () => {};
  const settings: Partial<RecordingSettings> = { title: 'Semanal', workspaceId: 'a' };
  const run = createRun({
    ...{ workspaceId: 'a', say: nothing, onCreated: nothing, onText: nothing },
    ...{
      onWorking: nothing,
      onSpeech: nothing,
      onShutOut: async () => {},
      read: () => settings as RecordingSettings,
    },
  });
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
