import { useMemo, useState } from 'react';
import type { DetectedEntities } from '../../records/dailyNote';
import type { KnowledgeEntity } from '../../records/entity';
import { guardarRespuesta, leerRespuestas } from './answers';
import {
  claveDeSalteo,
  type PendingDisambiguation,
  type Respuesta,
  resolveNames,
} from './matchNames';
import { useSkippedNames } from './useSkippedNames';

/** Who is meant by the names of a day, and what somebody answered to that. */
export function useDisambiguation(
  workspaceId: string,
  date: string,
  detected: DetectedEntities,
  atlas: readonly KnowledgeEntity[],
  noteText: string,
) {
  const [respuestas, setRespuestas] = useState(() => leerRespuestas(workspaceId, date));
  const [salteadas, saltear] = useSkippedNames(workspaceId);
  const resolution = useMemo(
    () => resolveNames({ detected, atlas, respuestas, salteadas, noteText }),
    [detected, atlas, respuestas, salteadas, noteText],
  );

  function responder({ rawName, type }: PendingDisambiguation, respuesta: Respuesta) {
    setRespuestas(new Map(respuestas).set(rawName, respuesta));
    guardarRespuesta(workspaceId, date, rawName, respuesta);
    if (respuesta === 'skipped') saltear(claveDeSalteo(type, rawName));
  }
  return { resolution, respuestas, responder };
}
