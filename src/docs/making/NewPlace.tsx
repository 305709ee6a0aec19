import { useMemo } from 'react';
import { traducir } from '../../i18n';
import type { TipoDeItem } from '../../items/folder/destinations';
import { useQuienesVen } from '../../items/seen';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { GrupoDeOpciones } from '../../ui/kit';
import { useDocsLists } from '../contexts';

export type Place = 'hijo' | 'raiz';

interface NewPlaceProps {
  type: TipoDeItem;
  /** The document that is open. */
  inside: Document;
  place: Place;
  onChange: (place: Place) => void;
}

/** Whether something new goes into the open document, which says who sees it there, or to the top. */
export function NewPlace({ type, inside, place, onChange }: NewPlaceProps) {
  const { documents } = useDocsLists();
  const seen = useQuienesVen(
    useMemo(() => documentTree(documents).path(inside.id), [documents, inside.id]),
    type,
  );
  const nombre = inside.name || traducir('Sin título');
  return (
    <GrupoDeOpciones
      etiqueta={traducir('Dónde crear')}
      ayuda={seen || undefined}
      valor={place}
      onCambiar={onChange}
      opciones={[
        { v: 'hijo', label: traducir('Adentro de «{{nombre}}»', { nombre }) },
        { v: 'raiz', label: traducir('En la raíz, sin documento padre') },
      ]}
    />
  );
}
