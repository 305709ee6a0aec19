import type { KnowledgeEntity } from '../../../records/entity';
import { normalizarNombre } from '../../../records/names';

interface PersonOption {
  kind: 'detected' | 'person' | 'create';
  name: string;
  person?: KnowledgeEntity;
}

const MOST = { detected: 4, persons: 6 };
const SHORTEST_NEW = 2;

/** Whom a speaker may be, for what was typed so far. */
export function personOptions(
  query: string,
  persons: readonly KnowledgeEntity[],
  detected: readonly string[],
): PersonOption[] {
  const wanted = normalizarNombre(query);
  const known = new Set(persons.map(({ canonical_name }) => normalizarNombre(canonical_name)));
  const fits = (name: string) => normalizarNombre(name).includes(wanted);
  const canCreate = query.trim().length >= SHORTEST_NEW && !known.has(wanted);
  return [
    ...detected
      .filter((name) => !known.has(normalizarNombre(name)) && fits(name))
      .slice(0, MOST.detected)
      .map((name): PersonOption => ({ kind: 'detected', name })),
    ...persons
      .filter(({ canonical_name }) => fits(canonical_name))
      .slice(0, MOST.persons)
      .map((person): PersonOption => ({ kind: 'person', name: person.canonical_name, person })),
    ...(canCreate ? [{ kind: 'create' as const, name: query.trim() }] : []),
  ];
}
