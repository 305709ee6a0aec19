import { useQueryClient } from '@tanstack/react-query';
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { deleteWatchlist, saveWatchlist } from '../backend/calls/projects';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { panelDeProyectos } from '../items/move/panelDeProyectos';
import { normalizarTipoDeEntidad } from '../records/entity';
import type { EntradaDelPanel, MiembroDeFrente } from '../records/projectPanel';
import { LISTA_DE_TIPO, type RelatedEntities } from '../records/task';
import { entidadesDeTarea } from '../records/taskRelations';
import { VinculosDeTarea } from '../taskPieces/editor/VinculosDeTarea';
import { vinculosEn } from '../taskPieces/editor/vinculosEn';
import { Button } from '../ui/Button';
import { Field, TextInput } from '../ui/Field';
import { ConfirmarAccionModal, MarcoDeModal, mostrarError } from '../ui/kit';
import { textoDeError } from '../ui/textoDeError';
import styles from './Workstreams.module.css';

interface WatchlistDialogProps {
  workspaceId: string;
  /** Null makes a new one. */
  entry: EntradaDelPanel | null;
  onClose: () => void;
  onDeleted?: () => void;
}

/** What somebody follows as one: its name, what it is for, and whom and what it is made of. */
export function WatchlistDialog({ workspaceId, entry, onClose, onDeleted }: WatchlistDialogProps) {
  // Others may change it while this is open.
  const [{ nombre = '', objetivo = '', miembros = [] }] = useState(entry?.frente ?? {});
  const [name, setName] = useState(nombre);
  const [objective, setObjective] = useState(objetivo);
  const [begun] = useState(() => relatedOf(miembros));
  const [related, setRelated] = useState(begun);
  const [isSaving, setSaving] = useState(false);
  const [isDeleting, setDeleting] = useState(false);
  const client = useQueryClient();
  const { getToken } = useAuth();
  const entity_ids = [...entidadesDeTarea({ related_entities: related })].map(Number);
  // The panel knows watchlists by a number below those of all projects.
  const id = entry && -Number(entry.id);
  const isComplete = name.trim() !== '' && entity_ids.length > 0;

  async function change(save: () => Promise<unknown>, failure: string) {
    setSaving(true);
    try {
      await save();
      await client.invalidateQueries({
        queryKey: panelDeProyectos(workspaceId, getToken).queryKey,
      });
      onClose();
      return true;
    } catch (error) {
      mostrarError(textoDeError(error, failure));
      setSaving(false);
      return false;
    }
  }
  const save = () => {
    if (!isComplete || isSaving) return;
    const fields = {
      ...(id && { id }),
      name: name.trim(),
      objective: objective.trim(),
      entity_ids,
      ...(id && {
        base: {
          name: nombre,
          objective: objetivo,
          entity_ids: miembros.map(({ id }) => Number(id)),
        },
      }),
    };
    void change(
      () => saveWatchlist(workspaceId, fields, getToken()),
      traducir('No se pudo guardar la watchlist.'),
    );
  };
  return (
    <MarcoDeModal
      titulo={entry ? traducir('Editar watchlist') : traducir('Nueva watchlist')}
      bajada={traducir('Lo que seguís como una sola cosa: sus tareas, reuniones y tiempo, juntos.')}
      ancho="lg"
      conCruz
      sinGuardar={name !== nombre || objective !== objetivo || related !== begun}
      onCerrar={onClose}
      pie={{
        confirmar: traducir('Guardar'),
        deshabilitado: !isComplete,
        cargando: isSaving,
        onConfirmar: save,
        secundario: id && (
          <Button
            variant="quiet"
            icon={<Trash2 size={14} aria-hidden="true" />}
            onClick={() => setDeleting(true)}
          >
            {traducir('Eliminar')}
          </Button>
        ),
      }}
    >
      <form
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          save();
        }}
      >
        <Field label={traducir('Nombre')}>
          <TextInput
            data-foco=""
            value={name}
            autoComplete="off"
            onChange={({ target }) => setName(target.value)}
          />
        </Field>
        <Field label={traducir('Objetivo')}>
          <TextInput
            value={objective}
            autoComplete="off"
            onChange={({ target }) => setObjective(target.value)}
          />
        </Field>
        <VinculosDeTarea
          workspaceId={workspaceId}
          quitar={traducir('Quitar de esta watchlist')}
          contexto={{ title: name, relatedEntities: related, excludeTaskId: null }}
          cambios={vinculosEn(related, setRelated)}
        />
        <button type="submit" hidden tabIndex={-1} />
      </form>
      <ConfirmarAccionModal
        isOpen={isDeleting}
        title={traducir('Eliminar watchlist')}
        message={traducir('Lo que sigue queda como está: sólo dejás de verlo junto.')}
        itemName={nombre}
        onConfirm={async () => {
          const remove = () => deleteWatchlist(workspaceId, id ?? 0, getToken());
          const isDone = await change(remove, traducir('No se pudo eliminar la watchlist.'));
          if (isDone) onDeleted?.();
          else setDeleting(false);
        }}
        onCancel={() => setDeleting(false)}
      />
    </MarcoDeModal>
  );
}

function relatedOf(members: readonly MiembroDeFrente[]): RelatedEntities {
  const related: RelatedEntities = {};
  for (const { id, nombre: name = '', tipo = 'project' } of members) {
    const list = LISTA_DE_TIPO[normalizarTipoDeEntidad(tipo)];
    related[list] = [...(related[list] ?? []), { id, name }];
  }
  return related;
}
