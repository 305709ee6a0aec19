import { type FormEvent, useRef, useState } from 'react';
import { updateKnowledgeEntity } from '../../backend/calls/atlas';
import { ENTITIES, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../../records/entity';
import { plegar } from '../../records/search';
import { useDialogFocus } from '../../ui/dialogFocus';
import { type Ancla, avisar, mostrarError } from '../../ui/kit';
import { rectDeAncla, sinZoom } from '../../ui/kit/menu/placement';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { usePosicionFlotante } from '../../ui/posicionFlotante';
import { RenameEntityDialog } from './RenameEntityDialog';
import styles from './RenameEntityDialog.module.css';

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
  const { id, canonical_name: before, type, entity_type } = entidad;

  if (name === null) {
    return <PedirNombre {...{ ancla, onCerrar }} nombre={before} onNombre={setName} />;
  }
  const same = atlas.find(
    (other) =>
      String(other.id) !== String(id) &&
      other.confianza !== 'sombra' &&
      plegar(other.canonical_name) === plegar(name),
  );
  async function rename(reescribir: boolean) {
    setBusy(true);
    try {
      const fields = { canonical_name: name ?? '', ...(reescribir ? {} : { reescribir }) };
      const { data } = await updateKnowledgeEntity(workspaceId, id, fields, getToken());
      const notes = data?.refactor?.texto?.notas ?? 0;
      avisar(
        data?.fundida_en ? traducir('Ese nombre ya existía: se juntaron las dos') : hecho(notes),
      );
      onCerrar();
      void refetch();
      onRenombrada?.();
    } catch (error) {
      console.error('[entidades] renombrar', error);
      mostrarError(traducir('No se pudo renombrar'));
      setBusy(false);
    }
  }
  return (
    <RenameEntityDialog
      fromName={before}
      toName={name}
      tipo={normalizarTipoDeEntidad(type ?? entity_type)}
      seJuntaCon={same?.canonical_name}
      isLoading={isBusy}
      onConfirm={({ reescribir }) => void rename(reescribir)}
      onCancel={onCerrar}
    />
  );
}

function hecho(notes: number): string {
  if (notes === 0) return traducir('Renombrado');
  return notes === 1
    ? traducir('Renombrado · 1 nota actualizada')
    : traducir('Renombrado · {{n}} notas actualizadas', { n: notes });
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
