import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { changeMeeting } from '../../../backend/calls/recaps';
import { inferSpeakerNames, manageVoiceprintsUpsert } from '../../../backend/calls/speakers';
import { useAuth } from '../../../backend/session';
import { changeInTurn } from '../../../backend/turns';
import { traducir } from '../../../i18n';
import { keyOf } from '../../../items/changes';
import { messageOf } from '../../../platform/messageOf';
import type { KnowledgeEntity } from '../../../records/entity';
import { normalizarNombre } from '../../../records/names';
import { etiquetaDeHablante, nombreDeHablante, type SpeakerCentroid } from '../../../records/voice';
import { mostrarError } from '../../../ui/kit';
import { textoDeError } from '../../../ui/textoDeError';
import { useOpenRecap } from '../context';
import { useAddEntity } from '../summary/useAddEntity';
import type { Transcript } from '../transcript/useTranscript';
import { isLabelled, mergeSameSpeakerLines, relabel } from './labels';
import { type Links, toldLinks, withLinks } from './links';

/** How much a voice counts that somebody put a name to. */
const TOLD_WEIGHT = 3;

const without = (links: Links, index: number): Links =>
  Object.fromEntries(Object.entries(links).filter(([key]) => Number(key) !== index));

/** Says who the speakers of a recap are: in its texts, and for the recordings to come. */
export function useSpeakers(transcript: Transcript) {
  const { recap, workspaceId, update } = useOpenRecap();
  const { getToken } = useAuth();
  const addEntity = useAddEntity();
  const [said, setSaid] = useState<Links | null>(null);
  const speakerLinks = useMemo(() => said ?? toldLinks(recap), [said, recap]);
  const [linkingSpeaker, setLinking] = useState<number | null>(null);
  const [detectingNames, setDetecting] = useState(false);

  // What takes a while goes on with the texts as they are by then, or not at all.
  const now = useRef({ recap, transcript, speakerLinks });
  const isOpen = useRef(true);
  useLayoutEffect(() => {
    now.current = { recap, transcript, speakerLinks };
  });
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const save = (fields: Parameters<typeof update>[0], label: string) => {
    update(fields);
    const ref = { type: 'recap', id: recap.id } as const;
    return changeInTurn(keyOf(ref), () => changeMeeting(recap.id, fields, getToken())).catch(
      (error) => console.error(label, messageOf(error)),
    );
  };

  const saveVoices = (change: (voices: SpeakerCentroid[]) => SpeakerCentroid[], label: string) =>
    void save({ speaker_centroids: change(now.current.recap.speaker_centroids ?? []) }, label);

  const voiceOf = (index: number): Partial<SpeakerCentroid> & { speaker: number } => ({
    speaker: index,
    ...now.current.recap.speaker_centroids?.find(({ speaker }) => speaker === index),
  });

  /** Either text may have the speakers. The user's own lines of the plain one were told by their voice alone. */
  function rewriteTexts(change: (text: string) => string, isOwn = false) {
    const { recap: shown, transcript: plain } = now.current;
    const next = isOwn ? plain.text : change(plain.text);
    if (next !== plain.text) plain.rewrite(next);
    const labelled = shown.transcription_diarized ?? '';
    const transcription_diarized = change(labelled);
    if (transcription_diarized !== labelled)
      void save({ transcription_diarized }, '[speaker] texto:');
  }

  async function linkSpeakerEntity(index: number, entity: KnowledgeEntity) {
    const heard = voiceOf(index);
    const name = entity.canonical_name || 'Persona';
    const isShared = Object.entries(now.current.speakerLinks).some(
      ([key, link]) => Number(key) !== index && link.name.toLowerCase() === name.toLowerCase(),
    );
    const links = { ...now.current.speakerLinks, [index]: { entityId: entity.id, name } };
    setSaid(links);
    rewriteTexts((text) => {
      const named = [etiquetaDeHablante(heard), heard.inferredName?.trim() ?? ''].reduce(
        (labelled, label) => relabel(labelled, label, name),
        text,
      );
      return isShared && named !== text ? mergeSameSpeakerLines(named) : named;
    }, heard.yo);
    saveVoices((voices) => withLinks(voices, links), '[speaker] link:');
    if (!heard.centroid?.length) return;
    setLinking(index);
    await manageVoiceprintsUpsert(
      workspaceId,
      {
        knowledge_entity_id: Number(entity.id),
        label: name,
        embedding: heard.centroid,
        weight: TOLD_WEIGHT,
      },
      getToken(),
    ).catch((error) => console.error('[voiceprint] link:', messageOf(error)));
    setLinking(null);
  }

  async function createAndLinkSpeaker(index: number, name: string) {
    if (!name.trim()) return;
    setLinking(index);
    const person = await addEntity(name, 'person');
    if (!isOpen.current) return;
    setLinking(null);
    if (person) await linkSpeakerEntity(index, person);
  }

  function unlinkSpeaker(index: number) {
    const name = speakerLinks[index]?.name.trim() ?? '';
    const others = without(speakerLinks, index);
    setSaid(others);
    // The lines of two speakers with one name can't be told apart any more.
    const isShared = Object.values(others).some(
      (link) => normalizarNombre(link.name) === normalizarNombre(name),
    );
    const voice = voiceOf(index);
    if (!isShared) {
      rewriteTexts((text) => relabel(text, name, etiquetaDeHablante(voice)), voice.yo);
    }
    saveVoices(
      (voices) =>
        withLinks(voices, others).map((voice) =>
          voice.speaker === index ? { ...voice, match: null, inferredName: null } : voice,
        ),
      '[speaker] unlink:',
    );
  }

  async function detectNamesFromTranscript() {
    const labelled = recap.transcription_diarized ?? '';
    const text = /Speaker [A-Z]:/.test(labelled) ? labelled : transcript.text;
    if (!text.trim()) return;
    setDetecting(true);
    try {
      const { speakers } = await inferSpeakerNames(text, getToken(), workspaceId);
      if (!isOpen.current) return;
      const names = Object.entries(speakers).flatMap(([letter, { name }]) =>
        name && isLabelled(text, `Speaker ${letter}`) ? [[`Speaker ${letter}`, name] as const] : [],
      );
      rewriteTexts((current) => {
        const named = names.reduce((texts, [label, name]) => relabel(texts, label, name), current);
        return named === current ? current : mergeSameSpeakerLines(named);
      });
      // Whoever says later that it is somebody else finds the lines by that name.
      const nameOf = new Map<string, string>(names);
      saveVoices(
        (voices) =>
          voices.map((voice) => {
            const inferredName = nameOf.get(nombreDeHablante(voice.speaker));
            return inferredName ? { ...voice, inferredName } : voice;
          }),
        '[speaker-names]',
      );
    } catch (error) {
      console.error('[speaker-names]', messageOf(error));
      if (isOpen.current) {
        mostrarError(textoDeError(error, traducir('No se pudieron detectar los nombres.')));
      }
    } finally {
      setDetecting(false);
    }
  }

  return {
    speakerLinks,
    linkingSpeaker,
    detectingNames,
    linkSpeakerEntity,
    createAndLinkSpeaker,
    unlinkSpeaker,
    detectNamesFromTranscript,
  };
}

export type Speakers = ReturnType<typeof useSpeakers>;
