/*
 * Lets a reader write a new task, change an existing one or just read one that is locked, all in
 * the same dialog. Field changes gather in one local edition, which reaches the caller only on
 * saving. Links follow another path: those of an existing task go straight through the caller's
 * handlers, while those of a new one are kept in the edition until it is created. Texts typed but
 * not saved are tracked by a separate hook, and closing, saving and deleting each have to tell it
 * when they are no longer needed.
 */
import { SquareCheckBig, X } from 'lucide-react';
import { type KeyboardEvent, useId, useState } from 'react';
import { traducir } from '../../i18n';
import { PalabrasSueltas } from '../../items/PalabrasSinLugar';
import { shortcutLabel } from '../../platform/detect';
import type { KnowledgeEntity } from '../../records/entity';
import type { RelatedEntities, ScreenTask } from '../../records/task';
import { esSoloLectura, motivoSoloLectura, partesDelMotivo } from '../../records/taskReadOnly';
import { conRelacionadas, type Relacionada, relacionadas } from '../../records/taskRelations';
import { Button, IconButton } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { DialogFrame } from '../../ui/DialogFrame';
import { GrowingTextarea } from '../../ui/GrowingTextarea';
import { DialogoDeConfirmacion, NoSePudoLeer } from '../../ui/kit';
import { CamposDeDestino } from '../outside/CamposDeDestino';
import { useDestinos } from '../outside/useDestinos';
import { useHerramientas } from '../outside/useHerramientas';
import { ChipDeEstadoExterno, loQueQuedaAfuera } from '../outsideStatus';
import { nombreDeHerramienta } from '../tools';
import { AvisoDeSoloLectura } from './AvisoDeSoloLectura';
import { BotonDeOrigen } from './BotonDeOrigen';
import styles from './CalTaskPopup.module.css';
import { CamposDeEdicion } from './CamposDeEdicion';
import { ComentariosDeTarea } from './ComentariosDeTarea';
import { conFecha, type EdicionDeTarea, edicionDe, hayCambios } from './edition';
import { CampoDeFecha, SeccionDelEditor } from './piezas';
import { useEdicion } from './useEdicion';
import { useTextosAMedias } from './useTextosAMedias';
import { type CambiosDeVinculos, VinculosDeTarea } from './VinculosDeTarea';

export interface CambiosDeRelaciones extends CambiosDeVinculos {
  /** Takes the task to another list or project of an outside tool, with what changes by that. */
  mandarA: (related: RelatedEntities) => void;
}

/**
 * Leaving out task and passing null mean the same: a new task. The optional handlers also decide
 * what is offered, since there is no delete button without onDelete and no changing of an existing
 * task's links without vinculos.
 */
interface CalTaskPopupProps {
  workspaceId: string;
  /** The shared board that the task is seen through. */
  boardId?: string | null;
  /** Who can take charge of it there, in place of the people of the atlas. */
  personas?: readonly KnowledgeEntity[] | undefined;
  /** The task to edit, as it is now; without it a new one is written. */
  task?: ScreenTask | null;
  /** Where only the beginning of its description is there yet. */
  descripcion?: { falla: boolean; releer: () => void } | undefined;
  /** What it opens with, in place of the task's own fields or of an empty task due today. */
  inicial?: EdicionDeTarea;
  /** The links of a task that exists are saved as they change; null where somebody else decides them. */
  vinculos?: CambiosDeRelaciones | null;
  /** Whoever opened it takes it away, at once. */
  onSave: (edition: EdicionDeTarea) => void;
  onDelete?: () => void;
  onClose: () => void;
}

/** A task in full, to write or to change. */
export function CalTaskPopup(props: CalTaskPopupProps) {
  const { workspaceId, boardId = null, personas, task = null, inicial } = props;
  const titleId = useId();
  const [edition, setEdition] = useEdicion(task, inicial);
  // The state setter is left out on purpose of use: this keeps the edition of the first render, so
  // a new task counts as changed only once it differs from what it opened with.
  const [nueva] = useState(edition);
  // One dialog serves both questions: the word 'eliminar' asks about the whole task, an object
  // asks about taking off one link and carries the action to run. Undefined means that nothing is
  // being asked.
  const [asking, setAsking] = useState<'eliminar' | { quitar: () => void; name: string }>();
  const isReadOnly = esSoloLectura(task);
  // Merges into the latest edition rather than the one of this render, so two partial changes in a
  // row both survive.
  const edit = (change: Partial<EdicionDeTarea>) =>
    setEdition((before) => ({ ...before, ...change }));
  // The key holds the task's id, so each existing task has its own texts, while new tasks share
  // the key that ends without an id.
  const { isWritten, olvidar } = useTextosAMedias(
    `editor_tarea_${task?.id ?? ''}`,
    task,
    edition,
    edit,
  );
  // The one way out for the frame, the cross, the cancel button, the origin chip and the notice,
  // so that olvidar can't be skipped by one of them.
  const onClose = () => {
    // What can't be saved now may be later, by whoever may write again.
    if (!isReadOnly) olvidar();
    props.onClose();
  };
  // A title of spaces alone counts as empty.
  const canSave = !isReadOnly && edition.title.trim() !== '';
  // For an existing task the links come from the task itself, since they are saved as they change
  // and the edition may still hold those it opened with. A new task has no other place for them
  // than the edition.
  const related = task ? task.related_entities : edition.related_entities;
  const contexto = {
    title: edition.title,
    relatedEntities: related,
    excludeTaskId: task?.id ?? null,
  };
  // On a shared board both hooks below receive null in place of a workspace. They are still
  // called, as hooks must run in the same order on each render.
  const ownWorkspace = boardId ? null : workspaceId;
  const { catalogoDe } = useHerramientas(ownWorkspace);
  const destinos = useDestinos({ workspaceId: ownWorkspace, task, related });
  // Null means that links and destinations can be seen but not changed. That holds for a locked
  // task, and also where vinculosDe finds no one here entitled to change them.
  const cambios = isReadOnly ? null : vinculosDe(props, edit, related, setAsking);
  // Checks canSave again because the keyboard shortcut gets here without passing through the
  // disabled button.
  const save = () => {
    if (!canSave) return;
    // The later spread wins: a proposed destination replaces a link under the same key, and the
    // other links stay.
    const links = { ...edition.related_entities, ...destinos.propuestos };
    // Runs before onSave, because the caller takes the dialog away at once.
    olvidar();
    props.onSave({ ...edition, title: edition.title.trim(), related_entities: links });
  };

  // Listens on the frame, so the shortcut works from the fields inside it. Plain Enter is left
  // alone and still breaks a line in the description. The comment box stops its own Enter from
  // reaching here, so Ctrl+Enter there sends the comment and doesn't save the task.
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || !(event.metaKey || event.ctrlKey)) return;
    event.preventDefault();
    save();
  };
  // An existing task is compared with its current fields on each render, a new one with the
  // edition it opened with. Texts reported by isWritten count as unsaved even when that comparison
  // finds no difference.
  return (
    <DialogFrame
      labelledBy={titleId}
      className={styles.popup}
      unsaved={isWritten || hayCambios(task ? edicionDe(task) : nueva, edition)}
      dropsOnEscape
      onClose={onClose}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the keys of the fields in it. */}
      <div className={styles.frame} onKeyDown={onKeyDown}>
        <header className={styles.head}>
          <SquareCheckBig size={16} aria-hidden="true" />
          <h2 id={titleId}>{tituloDe(task)}</h2>
          {isReadOnly && <span className={styles.badge}>🔒 {traducir('Solo lectura')}</span>}
          <span className={styles.rest} />
          {task && <BotonDeOrigen task={task} onIr={onClose} />}
          {task && <ChipDeEstadoExterno task={task} />}
          <IconButton size="sm" label={traducir('Cerrar')} onClick={onClose}>
            <X size={16} />
          </IconButton>
        </header>
        <div className={styles.body}>
          {task && isReadOnly && (
            <AvisoDeSoloLectura workspaceId={workspaceId} task={task} onIr={onClose} />
          )}
          {task && isReadOnly ? (
            <>
              <p className={styles.title}>{task.title}</p>
              {task.description && <p className={styles.description}>{task.description}</p>}
              <PalabrasSueltas
                lineas={isWritten ? lineasPropias(task, edition) : []}
                onDescartar={() => setEdition(edicionDe(task))}
              />
            </>
          ) : (
            <>
              <Textos edition={edition} edit={edit} descripcion={props.descripcion} />
              <SeccionDelEditor titulo={task ? traducir('Vencimiento') : traducir('Fecha')}>
                <CampoDeFecha
                  etiqueta={task ? traducir('Vencimiento') : traducir('Fecha')}
                  vacio={traducir('Elegir fecha…')}
                  valor={edition.due_date}
                  onCambiar={(date) => setEdition(conFecha(edition, 'due_date', date))}
                />
              </SeccionDelEditor>
              {task && (
                <CamposDeEdicion
                  workspaceId={workspaceId}
                  personas={personas}
                  contexto={contexto}
                  edition={edition}
                  setEdition={setEdition}
                  catalogo={catalogoDe(task)}
                  estadoExterno={task.related_entities?.estado_externo}
                />
              )}
            </>
          )}
          <VinculosDeTarea workspaceId={workspaceId} contexto={contexto} cambios={cambios} />
          <CamposDeDestino
            destinos={destinos}
            task={task}
            soloLectura={cambios === null}
            onCambiar={(changed) => cambios?.mandarA(changed)}
          />
          {task && <ComentariosDeTarea taskId={task.id} boardId={boardId} />}
        </div>
        <footer className={styles.foot}>
          {task && !isReadOnly && props.onDelete && (
            <Button variant="quiet" className={styles.delete} onClick={() => setAsking('eliminar')}>
              {traducir('Eliminar')}
            </Button>
          )}
          <span className={styles.rest} />
          <Button variant="quiet" onClick={onClose}>
            {isReadOnly ? traducir('Cerrar') : traducir('Cancelar')}
          </Button>
          {!isReadOnly && (
            <Button variant="primary" disabled={!canSave} onClick={save}>
              {task ? traducir('Guardar cambios') : traducir('Crear tarea')}
              {canSave && <kbd className={styles.key}>{shortcutLabel('↵')}</kbd>}
            </Button>
          )}
        </footer>
      </div>
      <DialogoDeConfirmacion
        isOpen={asking !== undefined}
        tone="danger"
        title={
          typeof asking === 'object'
            ? traducir('¿Quitar a «{{nombre}}» de esta tarea?', { nombre: asking.name })
            : traducir('¿Eliminar esta tarea? Sale de todas las vistas.')
        }
        message={task && asking === 'eliminar' && loQueQuedaAfuera(task)}
        confirmLabel={typeof asking === 'object' ? traducir('Quitar') : traducir('Eliminar')}
        onCancel={() => setAsking(undefined)}
        onConfirm={() => {
          // Clearing the question doesn't affect the lines below: they still read the value that
          // this render captured.
          setAsking(undefined);
          // Returning here keeps the removal of a link from running on into the deletion of the
          // task.
          if (typeof asking === 'object') return asking.quitar();
          olvidar();
          props.onDelete?.();
        }}
      />
    </DialogFrame>
  );
}

interface TextosProps extends Pick<CalTaskPopupProps, 'descripcion'> {
  edition: EdicionDeTarea;
  edit: (change: Partial<EdicionDeTarea>) => void;
}

/**
 * The description is locked whenever descripcion is given, failed or not, because only its
 * beginning is there and an edit would be made on a partial text. The title stays open meanwhile.
 * A failure adds the button that reads it again.
 */
const Textos = ({ edition, edit, descripcion }: TextosProps) => (
  <>
    <GrowingTextarea
      data-foco=""
      rows={1}
      className={classes(styles.text, styles.title)}
      aria-label={traducir('Título de la tarea')}
      placeholder={traducir('Título de la tarea…')}
      value={edition.title}
      onChange={(event) => edit({ title: event.target.value })}
    />
    <SeccionDelEditor titulo={traducir('Descripción · opcional')}>
      <GrowingTextarea
        rows={3}
        className={classes(styles.text, styles.description)}
        aria-label={traducir('Descripción')}
        placeholder={traducir(
          'Todo lo que no entra en el título: el contexto, los pasos, los links…',
        )}
        readOnly={descripcion !== undefined}
        value={edition.description ?? ''}
        onChange={(event) => edit({ description: event.target.value })}
      />
      {descripcion?.falla && (
        <NoSePudoLeer
          texto={traducir('No se pudo traer la descripción entera.')}
          onReintentar={descripcion.releer}
        />
      )}
    </SeccionDelEditor>
  </>
);

/** What somebody wrote in a task that they may only read by now. */
const lineasPropias = (task: ScreenTask, { title, description }: EdicionDeTarea): string[] => {
  // Saved lines are compared as a set, without regard to their position. With a saved description
  // of "a" and "b" and a written one of "a" and "c", only "c" is returned. Empty lines are
  // dropped, and a line equal to the saved title counts as known too.
  const known = new Set([task.title, ...(task.description ?? '').split('\n')]);
  return [title, ...(description ?? '').split('\n')].filter((line) => line && !known.has(line));
};

/**
 * A locked task is named after its tool, whether the reason is made of parts that include the tool
 * or is just the word 'clickup' or 'jira'. Any other reason gives the plain heading.
 */
function tituloDe(task: ScreenTask | null): string {
  if (!task) return traducir('Nueva tarea');
  const motivo = motivoSoloLectura(task);
  if (!motivo) return traducir('Editar tarea');
  const herramienta = partesDelMotivo(motivo)?.herramienta ?? motivo;
  return herramienta === 'clickup' || herramienta === 'jira'
    ? traducir('Tarea de {{nombre}}', { nombre: nombreDeHerramienta(herramienta) })
    : traducir('Tarea');
}

/** Those of a new task wait for it to be created; of one that exists, taking one off is asked first. */
function vinculosDe(
  { task, boardId, vinculos = null }: CalTaskPopupProps,
  edit: (change: Partial<EdicionDeTarea>) => void,
  related: EdicionDeTarea['related_entities'] | null,
  ask: (question: { quitar: () => void; name: string }) => void,
): CambiosDeRelaciones | null {
  // A null vinculos passes through as null, which locks the links. Otherwise the handlers are kept
  // as they are, except for removal.
  if (task) {
    return (
      vinculos && {
        ...vinculos,
        // Nothing is taken off yet: the real call waits inside quitar until the dialog is
        // confirmed, and cancelling drops it.
        desvincular: (dimension, item) =>
          ask({ name: item.name, quitar: () => vinculos.desvincular(dimension, item) }),
      }
    );
  }
  // What a new task of somebody else's board is about follows from the board.
  if (boardId) return null;
  // Wrapped in the shape of a task, since the helpers for relations read related_entities from an
  // object.
  const holder = { related_entities: related };
  // Ids are compared as text, so 7 and "7" are the same entity.
  const others = (dimension: Parameters<typeof relacionadas>[1], id: Relacionada['id']) =>
    relacionadas(holder, dimension).filter((item) => String(item.id) !== String(id));
  return {
    // Whatever had this id is taken out before it is added at the end, so linking twice leaves one
    // entry. With 7 and 9 linked, adding 7 again gives 9, 7, with the name just passed.
    vincular: (dimension, { id, canonical_name: name }) =>
      edit({
        related_entities: conRelacionadas(holder, dimension, [
          ...others(dimension, id),
          { id, name },
        ]),
      }),
    // Needs no question, as the task isn't created yet and the link exists only in the edition.
    desvincular: (dimension, { id }) =>
      edit({ related_entities: conRelacionadas(holder, dimension, others(dimension, id)) }),
    // Replaces just the keys that the new destination brings and keeps the other links of the
    // edition.
    mandarA: (changed) => edit({ related_entities: { ...related, ...changed } }),
  };
}
