import { z } from 'zod';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { flag, inWorkspace, itemId, text } from '../input';
import { mailLanguage } from '../mail/letters';
import { tell } from '../reaching/tell';
import { can } from '../rights';
import { canOpen } from '../sharing/rights';

/** Whether speech can be turned into words. With `prepare` the model begins to come, if it isn't there. */
export const speechState = serverFunction({
  name: 'speech-state',
  input: z.object({ prepare: flag.default(false) }),
  transaction: false,
  async run({ services: { speech }, input }) {
    if (input.prepare) speech.prepare();
    return speech.state();
  },
});

/** The words in one window of a recording. Nothing is stored. */
export const transcribeAudio = serverFunction({
  name: 'transcribe-audio',
  costly: 'speech',
  input: inWorkspace.extend({
    audio: z.instanceof(Blob, { message: 'falta el audio' }),
    language: z.string().max(20).optional(),
    translate: flag.default(false),
    prompt: text.pipe(z.string().max(10_000)).optional(),
    words: flag.default(false),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  run: ({ services, request: { signal }, input: { workspace_id: _, ...window } }) =>
    services.speech.transcribe({ ...window, signal }),
});

/**
 * Adds what was heard last to the transcript of a recording that its page could not finish. What was said
 * up to that second is added once, however often it is sent.
 */
export const continueTranscript = serverFunction({
  name: 'continue-transcript',
  input: z.object({ meeting_id: itemId, text, heard_until: z.number().nonnegative() }),
  right: ({ meeting_id }) => canOpen('write', 'meetings', meeting_id),
  async run({ db, input: { meeting_id: id, text, heard_until }, announce }) {
    const changed = await db.ids(sql`
      update meetings
      set transcription = ltrim(transcription || ${text}, E' \\n'), heard_until = ${heard_until},
        updated_at = now()
      where id = ${id} and heard_until < ${heard_until} returning id`);
    announce('meetings', 'UPDATE', changed);
  },
});

/** Tells the person, on every device, that their recording has heard nobody for long. */
export const tellSilentRecording = serverFunction({
  name: 'tell-silent-recording',
  input: inWorkspace.extend({
    minutos: z.number().int().positive(),
    titulo: text.pipe(z.string().max(300)),
    donde: z.enum(['escritorio', 'web']),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({ db, user, services, input }) {
    const { language } = await db.one<{ language: string | null }>(
      sql`select language_of(${user.id}) as language`,
    );
    const aviso = SILENT_RECORDING[mailLanguage(language)](input);
    tell(services, user.id, 'silent-recording', { aviso });
  },
});

interface SilentRecording {
  minutos: number;
  titulo: string;
  donde: 'escritorio' | 'web';
}

const SILENT_RECORDING = {
  es: ({ minutos, titulo, donde }: SilentRecording) => ({
    titulo: 'Tu grabación sigue en marcha',
    cuerpo: `Hace ${minutos} minutos que nadie habla en ${titulo ? `«${titulo}»` : 'la reunión'}, que se graba en ${donde === 'web' ? 'la web' : 'la app de escritorio'}.`,
  }),
  en: ({ minutos, titulo, donde }: SilentRecording) => ({
    titulo: 'Your recording is still running',
    cuerpo: `Nobody has spoken for ${minutos} minutes in ${titulo ? `“${titulo}”` : 'the meeting'}, which is being recorded in ${donde === 'web' ? 'the browser' : 'the desktop app'}.`,
  }),
};
