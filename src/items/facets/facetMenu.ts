import { EyeOff, Tag, Trash2 } from 'lucide-react';
import { traducir } from '../../i18n';
import type { AccionDeMenu } from '../../ui/kit';
import { entrada } from '../menu';

interface FacetOfMenu {
  facet: { kind: string };
  /** What the facet is of. */
  deQue: 'recaps' | 'clips';
  on: {
    /** Takes the entity off everything that is filed under it. */
    quitarCategoria?: () => void;
    ocultar?: () => void;
    eliminarTipo?: () => void;
  };
}

/** What can be done with a row of the facets, of recaps as of clips. */
export function facetRowMenu({
  facet: { kind },
  deQue,
  on: { quitarCategoria, ocultar, eliminarTipo },
}: FacetOfMenu): (AccionDeMenu | null)[] {
  return [
    entrada(kind === 'entity' ? quitarCategoria : undefined, {
      key: 'quitar',
      grupo: 'editar',
      Icono: Tag,
      label: traducir('Quitar esta categorización'),
      title:
        deQue === 'clips'
          ? traducir('La saca de todos los clips; la entidad sigue en el Atlas')
          : traducir('La saca de todos los recaps; la entidad sigue en el Atlas'),
    }),
    entrada(ocultar, {
      key: 'ocultar',
      grupo: 'editar',
      Icono: EyeOff,
      label: traducir('Ocultar de esta lista'),
    }),
    entrada(kind === 'type' ? eliminarTipo : undefined, {
      key: 'eliminar',
      grupo: 'borrar',
      Icono: Trash2,
      peligro: true,
      label: traducir('Eliminar el tipo…'),
    }),
  ];
}
