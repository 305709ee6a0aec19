/*
 * Builds the menu for one row, placed at the anchor it is given. Pinning goes to the listing and
 * the rest to the atlas actions; deleting removes nothing here, it only calls `show` with the
 * entity. Entries that don't apply stand as false in the list of actions.
 */
import { ExternalLink, Pin, PinOff, SquareCheckBig, Trash2 } from 'lucide-react';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { useAtlasActions } from '../contexts';
import { useMayChange } from '../operations/mayChange';
import { useListing } from './listing';

interface EntityRowMenuProps {
  entity: KnowledgeEntity;
  ancla: Ancla;
  onClose: () => void;
}

export function EntityRowMenu({ entity, ancla, onClose }: EntityRowMenuProps) {
  const { onSelectEntity, show } = useAtlasActions();
  const { fijadas, isFull, onToggleFijada } = useListing();
  const mayChange = useMayChange(entity);
  // Decides the wording only: a tag and a record are opened by the same call.
  const isTag = ['entity', 'category'].includes(tipoDeEntidad(entity));
  const isPinned = fijadas.some(({ id }) => id === entity.id);
  // At the limit the entry stays visible but disabled, with the maximum in its label. Letting go
  // of a pin has no such limit, since that is what makes room.
  const pin = {
    ...(isPinned
      ? { label: traducir('Dejar de fijar'), Icono: PinOff }
      : {
          label: isFull ? traducir('Fijar arriba (máximo 5)') : traducir('Fijar arriba'),
          Icono: Pin,
          disabled: isFull,
        }),
    grupo: 'ver',
    onClick: () => onToggleFijada(entity),
  };
  return (
    <MenuDeOpciones
      forma="lista"
      ancla={ancla}
      etiqueta={entity.canonical_name}
      onCerrar={onClose}
      acciones={[
        {
          label: isTag ? traducir('Ir a la etiqueta') : traducir('Abrir ficha'),
          Icono: ExternalLink,
          grupo: 'ver',
          onClick: () => onSelectEntity(entity),
        },
        {
          label: traducir('Ver tareas'),
          Icono: SquareCheckBig,
          grupo: 'ver',
          onClick: () => onSelectEntity(entity, 'tareas'),
        },
        !entity.es_yo && pin,
        mayChange && {
          label: traducir('Eliminar'),
          Icono: Trash2,
          grupo: 'eliminar',
          peligro: true,
          onClick: () => show({ what: 'delete', entity }),
        },
      ]}
    />
  );
}
