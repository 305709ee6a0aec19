import { useEffect, useEffectEvent, useRef } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { askHost, type RecordingBubble } from '../../platform/desktopBridge';
import type { KnowledgeEntity } from '../../records/entity';
import { textoDeBloques } from '../../records/richContent';
import type { AudioSource } from '../session/sources';

const MAS_ENTIDADES = 300;

interface BurbujaOptions {
  isRecording: boolean;
  source: AudioSource;
  muted: boolean;
  screenComprehension: boolean;
  /** Of the screen or window that is looked at. */
  sourceName: string | null;
  notes: string;
  /** Gets what was typed in the bubble, as plain text. */
  recibirNotas: (text: string) => void;
  entities: readonly KnowledgeEntity[];
}

const tell = (say: (bubble: RecordingBubble) => Promise<void> | void) =>
  void askHost((host) => host.bubble && say(host.bubble));

/** The bubble that the desktop host floats over everything else. Nothing here waits for it. */
export function useBurbuja({ isRecording, source, notes, entities, ...more }: BurbujaOptions) {
  const { muted, screenComprehension, sourceName, recibirNotas } = more;
  /** The notes as the bubble has them. */
  const exchanged = useRef<string | null>(null);

  useEffect(() => {
    if (!isRecording) return;
    const hide = () => tell((bubble) => bubble.hideBubble?.());
    tell((bubble) => bubble.showBubble?.());
    window.addEventListener('pagehide', hide);
    return () => {
      window.removeEventListener('pagehide', hide);
      exchanged.current = null;
      hide();
    };
  }, [isRecording]);

  const whileRecording = useEffectEvent((say: Parameters<typeof tell>[0]) => {
    if (isRecording) tell(say);
  });
  // biome-ignore-start lint/correctness/useExhaustiveDependencies: a bubble that appears is told everything.
  useEffect(
    () => whileRecording((bubble) => bubble.setBubbleMode?.(source)),
    [isRecording, source],
  );
  useEffect(
    () => whileRecording((bubble) => bubble.setBubbleMicMuted?.(muted)),
    [isRecording, muted],
  );
  useEffect(
    () => whileRecording((bubble) => bubble.setBubbleScreenComp?.(screenComprehension, sourceName)),
    [isRecording, screenComprehension, sourceName],
  );
  useEffect(() => {
    const known = entidadesParaBurbuja(entities);
    whileRecording((bubble) => bubble.setBubbleEntities?.(known));
  }, [isRecording, entities]);
  useEffect(() => {
    const text = textoDeBloques(notes);
    if (text === exchanged.current || !isRecording) return;
    exchanged.current = text;
    tell((bubble) => bubble.setBubbleNotes?.(text));
  }, [isRecording, notes]);
  // biome-ignore-end lint/correctness/useExhaustiveDependencies: see above.

  useWindowEvents({
    'qv-bubble-notes'(text) {
      if (!isRecording || text === exchanged.current) return;
      exchanged.current = text;
      recibirNotas(text);
    },
  });
}

/** People first: theirs are the names that notes are full of. */
function entidadesParaBurbuja(entities: readonly KnowledgeEntity[]) {
  const isPerson = ({ type, entity_type }: KnowledgeEntity) => (entity_type ?? type) === 'person';
  return [...entities.filter(isPerson), ...entities.filter((entity) => !isPerson(entity))]
    .slice(0, MAS_ENTIDADES)
    .map(({ canonical_name = '', entity_type, type, aliases }) => ({
      canonical_name,
      entity_type: entity_type ?? type ?? '',
      aliases: aliases ?? [],
    }));
}
