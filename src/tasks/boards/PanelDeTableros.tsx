import {
  ArrowDown,
  ArrowUp,
  Copy,
  GripVertical,
  LayoutDashboard,
  Plus,
  Sparkles,
  Trash2,
  UserPlus,
} from 'lucide-react';
import { useId, useState } from 'react';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { Tablero } from '../../records/board';
import { Button, IconButton } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import { dragByTouch } from '../../ui/drag';
import { DialogoDeConfirmacion } from '../../ui/kit';
import { DialogHeader } from '../../ui/kit/dialogs/DialogHeader';
import { LAYOUTS, resumenDeTablero } from '../model/vocabulary';
import { useTasksBoards, useTasksHost, useTaskViewState } from '../screen/contexts';
import { AjustesDeTablero } from './AjustesDeTablero';
import { CompartirTablero } from './CompartirTablero';
import styles from './PanelDeTableros.module.css';
import { PLANTILLAS_DE_TABLERO } from './templates';
import { PLANTILLAS, useEdicionDeTableros } from './useEdicionDeTableros';

interface PanelDeTablerosProps {
  /** A board's id, or "nuevo" for one out of the present screen. */
  seleccion: string | null;
  onCerrar: () => void;
}

/** Makes, changes and puts in order the saved boards. Nothing is kept before it is saved. */
export function PanelDeTableros({ seleccion, onCerrar }: PanelDeTablerosProps) {
  const titleId = useId();
  const { propios, guardar } = useTasksBoards();
  const { pantalla, aplicarTablero } = useTaskViewState();
  const mayShare = useMayIn(useTasksHost().workspaceId, 'write');
  const edition = useEdicionDeTableros({ propios, seleccion, pantalla: pantalla() });
  const { boards, selected, tablero, podado } = edition;
  const place = boards.findIndex(({ id }) => id === selected);
  const [arriba, abajo] = [boards[place - 1], boards[place + 1]];
  const [deleting, setDeleting] = useState<Tablero | null>(null);
  const [sharing, setSharing] = useState<Tablero | null>(null);

  const save = () => {
    guardar(edition.terminados());
    onCerrar();
  };
  /** Others get what is stored: of all changes, those to this board are saved first. */
  const share = (board: Tablero) => {
    const own = podado(board);
    const isKnown = propios.some(({ id }) => id === own.id);
    guardar(isKnown ? propios.map((each) => (each.id === own.id ? own : each)) : [...propios, own]);
    setSharing(own);
  };
  return (
    <DialogFrame
      labelledBy={titleId}
      className={styles.panel}
      unsaved={edition.sinGuardar}
      onClose={onCerrar}
    >
      <div className={styles.head}>
        <DialogHeader
          titleId={titleId}
          Icono={LayoutDashboard}
          title={traducir('Tableros')}
          subtitle={traducir('Una pantalla de tareas entera, guardada con nombre.')}
          onClose={onCerrar}
        />
      </div>
      <div ref={dragByTouch} className={styles.body}>
        <nav className={styles.boards} aria-label={traducir('Tableros')}>
          {boards.length === 0 && (
            <p>
              {traducir('Todavía no tenés ninguno. Empezá por una plantilla o creá uno en blanco.')}
            </p>
          )}
          <Filas
            boards={boards}
            selected={selected}
            onElegir={edition.elegir}
            onMover={edition.mover}
          />
          <div className={styles.more}>
            <Button size="sm" icon={<Plus size={13} />} onClick={() => edition.crear()}>
              {traducir('Nuevo')}
            </Button>
            <Button
              size="sm"
              icon={<Sparkles size={13} />}
              aria-pressed={selected === PLANTILLAS}
              title={traducir('Empezar de una combinación ya armada')}
              onClick={() => edition.elegir(PLANTILLAS)}
            >
              {traducir('Plantillas')}
            </Button>
          </div>
        </nav>
        {tablero ? (
          <AjustesDeTablero
            key={tablero.id}
            tablero={tablero}
            porNombrar={edition.porNombrar}
            onCambiar={edition.cambiar}
          />
        ) : (
          <Plantillas onElegir={edition.crear} />
        )}
      </div>
      <footer className={styles.foot}>
        {tablero && (
          <>
            <Button
              variant="quiet"
              className={styles.danger}
              icon={<Trash2 size={13} />}
              onClick={() => setDeleting(tablero)}
            >
              {traducir('Eliminar')}
            </Button>
            <IconButton
              label={traducir('Subir en la lista')}
              disabled={!arriba}
              onClick={() => arriba && edition.mover(tablero.id, arriba.id)}
            >
              <ArrowUp size={14} />
            </IconButton>
            <IconButton
              label={traducir('Bajar en la lista')}
              disabled={!abajo}
              onClick={() => abajo && edition.mover(tablero.id, abajo.id)}
            >
              <ArrowDown size={14} />
            </IconButton>
            <Button
              variant="quiet"
              icon={<Copy size={13} />}
              title={traducir('Una copia de este tablero, para cambiarle lo poco que cambie')}
              onClick={() => edition.duplicar(tablero)}
            >
              {traducir('Duplicar')}
            </Button>
            {mayShare && (
              <Button
                variant="quiet"
                icon={<UserPlus size={13} />}
                title={traducir('Compartir este tablero con otra persona')}
                onClick={() => share(tablero)}
              >
                {traducir('Compartir')}
              </Button>
            )}
          </>
        )}
        <span className={styles.rest} />
        <Button variant="quiet" onClick={onCerrar}>
          {traducir('Cancelar')}
        </Button>
        <Button onClick={save}>{traducir('Guardar')}</Button>
        <Button
          variant="primary"
          disabled={!tablero}
          onClick={() => {
            save();
            if (tablero) aplicarTablero(podado(tablero));
          }}
        >
          {traducir('Guardar y ver')}
        </Button>
      </footer>
      <DialogoDeConfirmacion
        isOpen={deleting !== null}
        tone="danger"
        title={traducir('¿Eliminar tablero?')}
        message={traducir(
          'Sale de la lista ahora y se borra cuando guardes. Si cerrás con Cancelar, queda como estaba.',
        )}
        items={[deleting?.nombre || traducir('Sin nombre')]}
        confirmLabel={traducir('Eliminar')}
        onCancel={() => setDeleting(null)}
        onConfirm={() => {
          if (deleting) edition.eliminar(deleting.id);
          setDeleting(null);
        }}
      />
      <CompartirTablero tablero={sharing} onCerrar={() => setSharing(null)} />
    </DialogFrame>
  );
}

interface FilasProps {
  boards: readonly Tablero[];
  selected: string;
  onElegir: (id: string) => void;
  onMover: (id: string, target: string) => void;
}

function Filas({ boards, selected, onElegir, onMover }: FilasProps) {
  const [dragged, setDragged] = useState<string | null>(null);
  return boards.map((board) => {
    const { id, nombre, layout } = board;
    const { Icono } = LAYOUTS[layout];
    return (
      <button
        key={id}
        type="button"
        className={styles.board}
        aria-current={id === selected || undefined}
        data-arrastra="tablero"
        data-suelta="tablero"
        data-arrastrada={dragged === id || undefined}
        draggable
        onClick={() => onElegir(id)}
        onDragStart={({ dataTransfer }) => {
          dataTransfer.effectAllowed = 'move';
          dataTransfer.setData('text/plain', id);
          setDragged(id);
        }}
        onDragEnd={() => setDragged(null)}
        onDragOver={(event) => dragged && event.preventDefault()}
        onDrop={(event) => {
          event.preventDefault();
          if (dragged) onMover(dragged, id);
          setDragged(null);
        }}
      >
        <GripVertical size={12} aria-hidden="true" />
        <span className={styles.tile}>
          <Icono size={14} aria-hidden="true" />
        </span>
        <span>
          <b>{nombre || traducir('Sin nombre')}</b>
          <small>{resumenDeTablero(board)}</small>
        </span>
      </button>
    );
  });
}

interface PlantillasProps {
  onElegir: ReturnType<typeof useEdicionDeTableros>['crear'];
}

const Plantillas = ({ onElegir }: PlantillasProps) => (
  <section className={styles.settings}>
    <div className={styles.section}>
      <h3>{traducir('Plantillas')}</h3>
      <p>{traducir('Se crean como tuyas: después las editás como cualquier otro.')}</p>
      <div className={styles.templates}>
        {PLANTILLAS_DE_TABLERO.map(({ clave, nombre, descripcion, tablero }) => {
          const { Icono } = LAYOUTS[tablero.layout ?? 'list'];
          return (
            <button key={clave} type="button" onClick={() => onElegir({ nombre, ...tablero })}>
              <Icono size={16} aria-hidden="true" />
              <b>{nombre}</b>
              <small>{descripcion}</small>
            </button>
          );
        })}
      </div>
    </div>
  </section>
);
