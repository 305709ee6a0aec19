import { ArrowLeft, PenLine } from 'lucide-react';
import { useMemo, useState } from 'react';
import { useMayIn } from '../backend/workspace';
import { CalendarManager } from '../calendar';
import { traducir } from '../i18n';
import type { EntradaDelPanel, PanelDeProyectos } from '../records/projectPanel';
import { armarAlcance } from '../taskPieces/scope';
import { TasksView } from '../tasks';
import { IconButton } from '../ui/Button';
import { BarraDePestanas } from '../ui/kit';
import { nombreDeEntrada } from './entries';
import { WatchlistDialog } from './WatchlistDialog';
import styles from './Workstreams.module.css';

export interface OpenEntryProps {
  workspaceId: string;
  onNavigateToAtlasEntity: (name: string) => void;
  onNavigateToDailyNote: (date: string) => void;
  entry: EntradaDelPanel;
  panel: PanelDeProyectos;
  onClose: () => void;
}

/** One project or workstream: its tasks and its calendar. */
export function OpenEntry({ workspaceId, entry, panel, onClose, ...ways }: OpenEntryProps) {
  const [tab, setTab] = useState<'tareas' | 'calendario'>('tareas');
  const [isEditing, setEditing] = useState(false);
  const mayWrite = useMayIn(workspaceId, 'write');
  const alcance = useMemo(() => armarAlcance(entry, panel), [entry, panel]);
  return (
    <div className={styles.open}>
      <header>
        <IconButton label={traducir('Volver')} onClick={onClose}>
          <ArrowLeft size={17} aria-hidden="true" />
        </IconButton>
        <div className={styles.title}>
          <h1>{nombreDeEntrada(entry)}</h1>
          {entry.frente?.objetivo && (
            <p className={styles.objective} title={entry.frente.objetivo}>
              {entry.frente.objetivo}
            </p>
          )}
        </div>
        {entry.frente && mayWrite && (
          <IconButton label={traducir('Editar watchlist')} onClick={() => setEditing(true)}>
            <PenLine size={16} aria-hidden="true" />
          </IconButton>
        )}
        <BarraDePestanas
          etiqueta={nombreDeEntrada(entry)}
          tabs={[
            { key: 'tareas', label: traducir('Tareas') },
            { key: 'calendario', label: traducir('Calendario') },
          ]}
          value={tab}
          onChange={setTab}
        />
      </header>
      <div>
        {tab === 'tareas' ? (
          <TasksView {...ways} alcance={alcance} />
        ) : (
          <CalendarManager hasIcalToken isWorkspaceRecording={false} alcance={alcance} />
        )}
      </div>
      {isEditing && (
        <WatchlistDialog
          workspaceId={workspaceId}
          entry={entry}
          onClose={() => setEditing(false)}
          onDeleted={onClose}
        />
      )}
    </div>
  );
}
