import { useMemo, useState } from 'react';
import { readJson, writeJson } from '../../platform/storage';
import type { DetectedEntities } from '../../records/dailyNote';
import type { KnowledgeEntity } from '../../records/entity';
import { guardarRespuesta, leerRespuestas } from './answers';
import {
  claveDeSalteo,
  type PendingDisambiguation,
  type Respuesta,
  resolveNames,
} from './matchNames';

/** Who is meant by the names of a day, and what somebody answered to that. */
export function useDisambiguation(
  workspaceId: string,
  date: string,
  detected: DetectedEntities,
  atlas: readonly KnowledgeEntity[],
  noteText: string,
) {
  const [respuestas, setRespuestas] = useState(() => leerRespuestas(workspaceId, date));
  const key = `intelligence_disamb_skipped_v1_${workspaceId}`;
  const [salteadas, setSalteadas] = useState(() => readSkipped(key));
  const resolution = useMemo(
    () => resolveNames({ detected, atlas, respuestas, salteadas, noteText }),
    [detected, atlas, respuestas, salteadas, noteText],
  );

  function responder({ rawName, type }: PendingDisambiguation, respuesta: Respuesta) {
    setRespuestas(new Map(respuestas).set(rawName, respuesta));
    guardarRespuesta(workspaceId, date, rawName, respuesta);
    if (respuesta !== 'skipped') return;
    const skipped = new Set(salteadas).add(claveDeSalteo(type, rawName));
    writeJson(key, [...skipped]);
    setSalteadas(skipped);
  }
  return { resolution, respuestas, responder };
}

function readSkipped(key: string): ReadonlySet<string> {
  const stored = readJson(key);
  return new Set(Array.isArray(stored) ? stored.map(String) : []);
}
