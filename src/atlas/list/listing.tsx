/*
 * Keeps what the list and the graph share: search text, kind filter, pins, whether unconfirmed
 * entities are shown, and the ids that the graph draws. The provider works out `shown` from all
 * entities and hands everything on through one context, which `useListing` reads and which throws
 * outside the provider. `shown` isn't narrowed by the text or the kind; whoever reads it applies
 * those, as the rows do.
 */
import { createContext, type ReactNode, useContext, useMemo, useState } from 'react';
import { useFlags } from '../../backend/flags';
import { readText, writeText } from '../../platform/storage';
import {
  type EntityTypeKey,
  isUnconfirmed,
  type KnowledgeEntity,
  tipoDeEntidad,
} from '../../records/entity';
import { useAtlasData, useAtlasHost } from '../contexts';
import { useFijadas } from './useFijadas';

/** What the list and the graph show. The page beside them hears nothing of it, so that letters are quick. */
interface Listing extends ReturnType<typeof useFijadas> {
  /** Unconfirmed ones only while they are wanted, or something is searched. */
  shown: readonly KnowledgeEntity[];
  search: string;
  setSearch: (text: string) => void;
  typeFilter: EntityTypeKey | null;
  setTypeFilter: (type: EntityTypeKey | null) => void;
  cantidadSombras: number;
  mostrarSombras: boolean;
  onToggleSombras: () => void;
  /** What the graph draws; null while it isn't shown. */
  graphIds: ReadonlySet<string> | null;
  setGraphIds: (ids: ReadonlySet<string> | null) => void;
}

const ListingContext = createContext<Listing | null>(null);

export function useListing(): Listing {
  const listing = useContext(ListingContext);
  if (!listing) throw new Error('This is a part of the atlas');
  return listing;
}

const SOMBRAS_KEY = 'qv_atlas_sombras';

export function ListingProvider({ children }: { children: ReactNode }) {
  const { workspaceId } = useAtlasHost();
  const data = useAtlasData();
  const { allEntities } = data;
  const { showMemory } = useFlags();
  const [search, setSearch] = useState('');
  const [typeFilter, setTypeFilter] = useState<EntityTypeKey | null>(null);
  // Anything but a stored '0' means yes, so they are shown until somebody turns them off.
  const [mostrarSombras, setMostrarSombras] = useState(() => readText(SOMBRAS_KEY) !== '0');
  const [graphIds, setGraphIds] = useState<ReadonlySet<string> | null>(null);
  const pins = useFijadas(workspaceId, data);

  // Spaces alone don't count as a search. Being a plain boolean, it stays true from the first
  // letter to the last, so `shown` remains the same array while somebody types on.
  const withUnconfirmed = mostrarSombras || search.trim() !== '';
  // Categories are left out unless the memory flag is on, even during a search.
  const shown = useMemo(
    () =>
      allEntities.filter(
        (entity) =>
          (withUnconfirmed || !isUnconfirmed(entity)) &&
          (showMemory || tipoDeEntidad(entity) !== 'category'),
      ),
    [allEntities, withUnconfirmed, showMemory],
  );
  // Counted over all entities, so the number stays the same while they are hidden.
  const cantidadSombras = useMemo(() => allEntities.filter(isUnconfirmed).length, [allEntities]);
  const onToggleSombras = () => {
    // The state still holds the old value here, so what gets stored is its opposite: '0' when they
    // were visible.
    writeText(SOMBRAS_KEY, mostrarSombras ? '0' : '1');
    setMostrarSombras(!mostrarSombras);
  };
  return (
    <ListingContext
      value={{
        ...pins,
        shown,
        search,
        setSearch,
        typeFilter,
        setTypeFilter,
        cantidadSombras,
        mostrarSombras,
        onToggleSombras,
        graphIds,
        setGraphIds,
      }}
    >
      {children}
    </ListingContext>
  );
}
