import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useMemo,
  useState,
} from 'react';
import { useCrearEntidad } from '../../entities/picker/useCrearEntidad';
import { traducir } from '../../i18n';
import type { DetectedEntities } from '../../records/dailyNote';
import { type EntityTypeKey, normalizarTipoDeEntidad } from '../../records/entity';
import { mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import { useLineas } from '../lines/context';
import { useDailyScreen } from '../screen/context';
import { deduplicarEntidades, localEntitiesOf, type NamedEntity } from './localEntities';
import { keepNames, readNames } from './storedNames';

interface Entidades {
  /** Those of the atlas, without its topics. */
  guardadas: readonly NamedEntity[];
  /** And those that only the notes name. */
  todas: readonly NamedEntity[];
  /** Takes in whom the note of a day names. */
  aprender: (date: string, detected: DetectedEntities) => void;
  /** Saves a name to the atlas. Answers whether it is there now. */
  agregar: (entity: { name: string; type: EntityTypeKey }) => Promise<boolean>;
}

const EntidadesContext = createContext<Entidades | null>(null);

export function useEntidades(): Entidades {
  const value = useContext(EntidadesContext);
  if (!value) throw new Error('This is a part of the daily notes');
  return value;
}

/** Whom and what the notes of the workspace can name. */
export function EntidadesDelDiario({ children }: { children: ReactNode }) {
  const { workspaceId } = useDailyScreen();
  const { entidades } = useLineas();
  const [nombradas, setNombradas] = useState(() => readNames(workspaceId));
  useEffect(() => void keepNames(workspaceId, nombradas), [workspaceId, nombradas]);
  const crear = useCrearEntidad(workspaceId);

  const guardadas = useMemo(
    () =>
      entidades.filter(
        ({ type, entity_type }) => normalizarTipoDeEntidad(type ?? entity_type) !== 'category',
      ),
    [entidades],
  );
  const todas = useMemo(
    () => deduplicarEntidades([...guardadas, ...[...nombradas.values()].flat()]),
    [guardadas, nombradas],
  );

  const aprender = useCallback<Entidades['aprender']>((date, detected) => {
    const named = localEntitiesOf(detected);
    setNombradas((before) =>
      named.length > 0 || before.has(date) ? new Map(before).set(date, named) : before,
    );
  }, []);
  const agregar = useCallback<Entidades['agregar']>(
    async ({ name, type }) => {
      try {
        await crear(name, type);
        return true;
      } catch (error) {
        mostrarError(textoDeError(error, traducir('No se pudo crear. Probá de nuevo.')));
        return false;
      }
    },
    [crear],
  );

  const value = useMemo(
    () => ({ guardadas, todas, aprender, agregar }),
    [guardadas, todas, aprender, agregar],
  );
  return <EntidadesContext value={value}>{children}</EntidadesContext>;
}
