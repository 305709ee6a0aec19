import { useState } from 'react';
import { createMeeting } from '../../backend/calls/recaps';
import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import { askForSummary } from '../../recaps/summary';
import type { Meeting } from '../../records/meeting';
import { textoDeError } from '../../ui/textoDeError';
import { nombreDeReunionPorDefecto } from '../session/defaultName';
import type { RecordingSettings } from '../session/types';

/** Fewer characters are no conversation. */
export const MINIMO_DE_CHAT = 40;
const SHORT_SHOWN_MS = 6000;

interface ChatPegadoOptions {
  settings: RecordingSettings;
  say: (message: string, clearMs?: number) => void;
  onMeetingCreated: (recap: Meeting) => void;
  onSave: (saved: { meetingId: RowId }) => void | Promise<void>;
}

/** Makes a recap of a conversation that was copied elsewhere. `chatPasteBox` is null while it is closed. */
export function useChatPegado({ settings, say, onMeetingCreated, onSave }: ChatPegadoOptions) {
  const [chatPasteBox, setChatPasteBox] = useState<string | null>(null);
  const [chatBusy, setChatBusy] = useState(false);

  async function createRecapFromChat(text: string): Promise<void> {
    const { workspaceId, parentDocumentId, eventId, title, summary } = settings;
    const transcription = text.trim();
    if (chatBusy || !workspaceId) return;
    if (transcription.length < MINIMO_DE_CHAT) {
      const short = traducir('El texto es muy corto para un recap. Copiá unas cuantas líneas más.');
      return say(short, SHORT_SHOWN_MS);
    }
    setChatBusy(true);
    say('');
    try {
      const recap = await createMeeting(workspaceId, {
        parent_document_id: parentDocumentId,
        ...(eventId === null ? {} : { event_id: eventId }),
        date: new Date().toISOString(),
        name: title.trim() || nombreDeReunionPorDefecto(),
        transcription,
        summary: '',
        notes: '',
        user_notes: '',
        duration_minutes: null,
      });
      if (!recap?.id) throw new Error(traducir('No se pudo crear el recap'));
      askForSummary(recap.id, summary);
      onMeetingCreated(recap);
      setChatPasteBox(null);
      await onSave({ meetingId: recap.id });
    } catch (error) {
      say(textoDeError(error, traducir('No se pudo crear el recap desde el chat')));
    } finally {
      setChatBusy(false);
    }
  }

  async function pasteChatFromClipboard(): Promise<void> {
    // Where the clipboard can't be read, the person pastes it.
    const text = (await navigator.clipboard?.readText().catch(() => '')) ?? '';
    if (text.trim().length >= MINIMO_DE_CHAT) return createRecapFromChat(text);
    setChatPasteBox(text);
  }

  return { chatPasteBox, setChatPasteBox, chatBusy, createRecapFromChat, pasteChatFromClipboard };
}

export type ChatPegado = ReturnType<typeof useChatPegado>;
