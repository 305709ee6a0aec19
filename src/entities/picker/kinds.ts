import { traducir } from '../../i18n';
import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../../records/entity';

/** The kinds that an item can be linked to. Themes stay in the atlas. */
export type TipoDeSelector = 'person' | 'organization' | 'project' | 'entity';

interface TextosDeTipo {
  label: string;
  buscar: string;
  ninguna: string;
  sinHallar: string;
}

export const TIPOS_DEL_SELECTOR: Record<TipoDeSelector, TextosDeTipo> = {
  person: {
    label: traducir('Persona'),
    buscar: traducir('Buscar persona…'),
    ninguna: traducir('Sin asignar'),
    sinHallar: traducir('Nadie con ese nombre'),
  },
  organization: {
    label: traducir('Organización'),
    buscar: traducir('Buscar organización…'),
    ninguna: traducir('Sin organización'),
    sinHallar: traducir('Ninguna organización con ese nombre'),
  },
  project: {
    label: traducir('Proyecto'),
    buscar: traducir('Buscar proyecto…'),
    ninguna: traducir('Sin proyecto'),
    sinHallar: traducir('Ningún proyecto con ese nombre'),
  },
  entity: {
    label: traducir('Etiqueta'),
    buscar: traducir('Buscar etiqueta…'),
    ninguna: traducir('Sin etiqueta'),
    sinHallar: traducir('Ninguna etiqueta con ese nombre'),
  },
};

export const esDeTipo = (entity: KnowledgeEntity, tipo: TipoDeSelector): boolean =>
  normalizarTipoDeEntidad(entity.type ?? entity.entity_type) === tipo;
