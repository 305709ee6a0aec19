import { ArrowLeftRight, Ban, Check } from 'lucide-react';
import { MentionChip } from '../../entities/MentionChip';
import { traducir } from '../../i18n';
import type { EntityTypeKey } from '../../records/entity';
import { claveSinAcentos } from '../../records/names';
import { useEntidades } from '../entities/context';
import { type AtlasIndex, tipoDe } from '../names/atlasIndex';
import { useDailyScreen } from '../screen/context';
import styles from './TagGroup.module.css';
import type { Ocultos } from './useOcultos';

interface TagGroupProps {
  titulo: string;
  tipo: Exclude<EntityTypeKey, 'category'>;
  nombres: readonly string[];
  atlas: AtlasIndex;
  ocultos: Ocultos;
  /** Nothing more is ignored then. */
  isClosed: boolean;
}

const OTRO_TIPO = {
  project: { tipo: 'organization', label: traducir('Convertir a Organización') },
  organization: { tipo: 'project', label: traducir('Convertir a Proyecto') },
} as const;

/** The names of one kind that a day mentions. Those that the atlas doesn't have can be added from here. */
export function TagGroup(props: TagGroupProps) {
  const { titulo, tipo, nombres, atlas, ocultos, isClosed } = props;
  const { agregar } = useEntidades();
  const { isReadOnly } = useDailyScreen();
  const { alternar } = ocultos;
  const shown = nombres.filter((name) => {
    const entity = atlas.find(name, tipo) ?? atlas.find(name);
    const isOther = entity && tipoDe(entity) !== tipo;
    return !isOther && !ocultos.ocultos.has(claveSinAcentos(name));
  });
  if (shown.length === 0) return null;

  const acciones = (name: string, isKnown: boolean) => {
    const other = tipo === 'project' || tipo === 'organization' ? OTRO_TIPO[tipo] : null;
    return [
      !isKnown &&
        !isReadOnly &&
        other && {
          label: other.label,
          icono: ArrowLeftRight,
          onClick: () => void agregar({ name, type: other.tipo }),
        },
      tipo !== 'entity' &&
        !isClosed &&
        alternar && {
          label: traducir('Ignorar'),
          icono: Ban,
          onClick: () => alternar(claveSinAcentos(name)),
        },
    ];
  };
  return (
    <div className={styles.group}>
      <span>{titulo}</span>
      <div>
        {shown.map((name) => {
          const isKnown = atlas.find(name, tipo) !== undefined;
          return (
            <MentionChip
              key={name}
              nombre={name}
              tipo={tipo}
              existe={isKnown}
              etiqueta={name.charAt(0).toUpperCase() + name.slice(1)}
              intensidad={isKnown ? 'marca' : 'chip'}
              {...(isKnown && { icono: Check })}
              acciones={acciones(name, isKnown)}
              onCrear={() => agregar({ name, type: tipo })}
            />
          );
        })}
      </div>
    </div>
  );
}
