import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { getOwnPart } from '../../../backend/calls/recaps';
import { useAuth } from '../../../backend/session';
import { openTypedText } from '../../../backend/typedText';
import { isFullRecord } from '../../../records/meeting';
import type { OwnPart } from '../../../records/ownPart';
import { useOpenRecap } from '../context';
import { keyOfText } from '../texts';
import { ownPartAsBlocks, saveOwnBlocks } from './ownText';

const QUIET_MS = 1_500;

/** What of the recap is the reader's own: what they said, where they were named, what they have to do. */
export function useMiParte() {
  const { recap } = useOpenRecap();
  const { getToken } = useAuth();
  const { id, transcription = '', summary = '' } = recap;
  const { data: extra, isFetching } = useQuery({
    queryKey: ['own part', String(id), transcription.length, summary.length],
    queryFn: async () => (await getOwnPart(id, getToken())) ?? null,
    enabled: isFullRecord(recap) && transcription.trim() !== '',
    placeholderData: (before) => before,
    refetchOnWindowFocus: false,
    retry: false,
  });
  const contenido = useStored(extra);

  return {
    /** As the editor reads it; null where nothing in the recap is theirs. */
    contenido: extra && hasSomething(extra) ? contenido : null,
    analizando: isFetching && !extra,
    extra,
  };
}

const hasSomething = ({ contenido, dicho, menciones, tareas }: OwnPart) =>
  Boolean(contenido?.trim()) || dicho.length + menciones.length + tareas.length > 0;

const useStored = (extra: OwnPart | null | undefined) => {
  const markdown = extra?.contenido ?? '';
  const [stored, setStored] = useState({ markdown, json: '' });
  if (stored.markdown !== markdown || !stored.json) {
    const json = ownPartAsBlocks(markdown);
    setStored({ markdown, json });
    return json;
  }
  return stored.json;
};

/** Saves what somebody changes of it. */
export function useCambioDeMiParte(contenido: string): (next: string) => void {
  const { recap } = useOpenRecap();
  const { getToken } = useAuth();
  const [typed] = useState(() => openTypedText(keyOfText(recap.id, 'own'), contenido));
  const save = useEffectEvent((next: string) => saveOwnBlocks(recap.id, next, getToken()));
  useEffect(() => {
    typed.saveWith((next) => save(next), QUIET_MS);
    return typed.subscribe(() => {});
  }, [typed]);
  return (next) => typed.type(next, QUIET_MS);
}
