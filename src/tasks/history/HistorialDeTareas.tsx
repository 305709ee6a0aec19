import { CircleCheck, CircleX, Gavel, type LucideIcon, Milestone } from 'lucide-react';
import { useState } from 'react';
import { fechaCorta, traducir } from '../../i18n';
import type { Task } from '../../records/task';
import { ChipsDeEntidades } from '../../taskPieces/ChipsDeEntidades';
import { Button } from '../../ui/Button';
import { BarraDePestanas, DialogoDeConfirmacion, EstadoVacio, NoSePudoLeer } from '../../ui/kit';
import { RowName } from '../../ui/rowName';
import { Spinner } from '../../ui/Spinner';
import styles from './HistorialDeTareas.module.css';
import { type PestaniaDeHistorial, pestaniasDeHistorial } from './tabs';
import { type Registro, useHistorial } from './useHistorial';

interface HistorialDeTareasProps {
  workspaceId: string;
  /** A task is open again. */
  onReactivada: () => void;
}

/** What the workspace has finished: tasks, decisions and milestones. */
export function HistorialDeTareas({ workspaceId, onReactivada }: HistorialDeTareasProps) {
  const [tab, setTab] = useState<PestaniaDeHistorial>('completed');
  const { registros, estado, restantes, hayMas, trayendoMas, traerMas, recargar, reactivar } =
    useHistorial(workspaceId, tab);
  const [asking, setAsking] = useState<Task | null>(null);
  return (
    <div className={styles.history}>
      <BarraDePestanas
        tabs={pestaniasDeHistorial()}
        value={tab}
        onChange={setTab}
        etiqueta={traducir('Historial de tareas')}
      />
      <div className={styles.list}>
        {estado === 'cargando' && (
          <div className={styles.waiting}>
            <Spinner />
          </div>
        )}
        {estado === 'fallo' && (
          <NoSePudoLeer
            grande
            texto={traducir('No se pudo traer el historial')}
            onReintentar={recargar}
          />
        )}
        {estado === 'vacio' && <EstadoVacio title={traducir('Sin registros')} />}
        {registros.map((registro) => (
          <FilaDeRegistro
            key={`${registro.clase}-${registro.item.id}`}
            registro={registro}
            onReactivar={tab === 'worklog' ? undefined : setAsking}
          />
        ))}
        {hayMas && (
          <Button block disabled={trayendoMas} onClick={() => void traerMas()}>
            {trayendoMas ? traducir('Cargando…') : textoDeMas(restantes)}
          </Button>
        )}
      </div>
      <DialogoDeConfirmacion
        isOpen={asking !== null}
        tone="info"
        title={traducir('¿Reactivar esta tarea?')}
        message={asking?.title}
        confirmLabel={traducir('Reactivar')}
        onCancel={() => setAsking(null)}
        onConfirm={async () => {
          if (asking && (await reactivar(asking))) onReactivada();
          setAsking(null);
        }}
      />
    </div>
  );
}

const textoDeMas = (restantes: number | null): string =>
  restantes === null
    ? traducir('Ver más')
    : traducir('Ver más ({{n}} restantes)', { n: restantes });

interface FilaDeRegistroProps {
  registro: Registro;
  onReactivar?: (task: Task) => void;
}

function FilaDeRegistro({ registro, onReactivar }: FilaDeRegistroProps) {
  const { clase, item } = registro;
  const { label, color, Icono } = insigniaDe(registro);
  return (
    <article className={styles.row}>
      <header>
        <span className={styles.badge} style={{ color }}>
          <Icono size={12} aria-hidden="true" />
          {label}
        </span>
        {item.date && <time dateTime={item.date}>{fechaCorta(item.date)}</time>}
        {clase === 'tarea' && onReactivar && !item.read_only && (
          <RowName value={item.title}>
            <Button
              size="sm"
              variant="quiet"
              title={traducir('Reactivar tarea')}
              onClick={() => onReactivar(item)}
            >
              {traducir('Reactivar')}
            </Button>
          </RowName>
        )}
      </header>
      <p>{item.title}</p>
      <div className={styles.about}>
        <ChipsDeEntidades task={item} />
      </div>
    </article>
  );
}

const HITOS = new Set(['daily_note', 'recap_hito']);

interface Insignia {
  label: string;
  color: string;
  Icono: LucideIcon;
}

function insigniaDe({ clase, item }: Registro): Insignia {
  if (clase === 'decision') {
    return { label: traducir('Decisión'), color: 'var(--purple-text)', Icono: Gavel };
  }
  if (item.status !== 'completed') {
    return { label: traducir('Cancelada'), color: 'var(--red-text)', Icono: CircleX };
  }
  const isMilestone = HITOS.has(item.source_type ?? '');
  return {
    label: isMilestone ? 'Milestone' : traducir('Completada'),
    color: 'var(--green-text)',
    Icono: isMilestone ? Milestone : CircleCheck,
  };
}
