import { type FormEvent, useRef, useState } from 'react';
import { ENTITIES, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { useDialogFocus } from '../../ui/dialogFocus';
import { type Ancla, mostrarError } from '../../ui/kit';
import { rectDeAncla, sinZoom } from '../../ui/kit/menu/placement';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { usePosicionFlotante } from '../../ui/posicionFlotante';
import { textoDeError } from '../../ui/textoDeError';
import { RenameEntityDialog } from './RenameEntityDialog';
import styles from './RenameEntityDialog.module.css';
import { alRenombrar, renombrarEntidad } from './renombrar';

interface RenombrarEntidadProps {
  workspaceId: string;
  entidad: KnowledgeEntity;
  /** Where the new name is asked for. */
  ancla: Ancla;
  onCerrar: () => void;
  /** Others may have become one with it. */
  onRenombrada?: () => void;
}

/** Gives an entity another name in the whole workspace: first the name, then what it changes. */
export function RenombrarEntidad({
  workspaceId,
  entidad,
  ancla,
  onCerrar,
  onRenombrada,
}: RenombrarEntidadProps) {
  const { getToken } = useAuth();
  const { rows: atlas, refetch } = useRows(ENTITIES, workspaceId);
  const [name, setName] = useState<string | null>(null);
  const [isBusy, setBusy] = useState(false);
  const { canonical_name: before } = entidad;

  if (name === null) {
    return <PedirNombre ancla={ancla} onCerrar={onCerrar} nombre={before} onNombre={setName} />;
  }
  const consequences = alRenombrar(atlas, entidad, name);
  async function rename(reescribir: boolean) {
    setBusy(true);
    try {
      const choice = { reescribir, seJuntaCon: consequences.seJuntaCon };
      await renombrarEntidad(workspaceId, entidad, name ?? '', choice, getToken());
      onCerrar();
      void refetch();
      onRenombrada?.();
    } catch (error) {
      console.error('[entidades] renombrar', error);
      mostrarError(textoDeError(error, traducir('No se pudo renombrar')));
      setBusy(false);
    }
  }
  return (
    <RenameEntityDialog
      entity={entidad}
      toName={name}
      {...consequences}
      isLoading={isBusy}
      onConfirm={({ reescribir }) => void rename(reescribir)}
      onCancel={onCerrar}
    />
  );
}

interface PedirNombreProps {
  ancla: Ancla;
  nombre: string;
  onNombre: (name: string) => void;
  onCerrar: () => void;
}

function PedirNombre({ ancla, nombre, onNombre, onCerrar }: PedirNombreProps) {
  const box = useRef<HTMLFormElement>(null);
  const [place, style] = usePosicionFlotante(sinZoom(rectDeAncla(ancla)));
  useOverlay({ inside: box, onClose: onCerrar });
  useDialogFocus(box);
  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    const typed = String(new FormData(event.currentTarget).get('nombre')).trim();
    if (typed && typed !== nombre) onNombre(typed);
    else onCerrar();
  };
  return (
    <Portal>
      <form
        ref={(element) => {
          box.current = element;
          place(element);
        }}
        aria-label={traducir('Renombrar en todo el workspace')}
        tabIndex={-1}
        className={styles.field}
        style={{ ...style, zIndex: LAYERS.popupMenu }}
        onSubmit={submit}
      >
        {traducir('Renombrar en todo el workspace')}
        <input
          data-foco=""
          name="nombre"
          autoComplete="off"
          defaultValue={nombre}
          aria-label={traducir('Nombre')}
          onFocus={(event) => event.currentTarget.select()}
        />
        {traducir('Enter para seguir · se cambia en las notas y en las relaciones')}
      </form>
    </Portal>
  );
}
