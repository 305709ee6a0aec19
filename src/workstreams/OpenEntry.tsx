import { ArrowLeft } from 'lucide-react';
import { useMemo, useState } from 'react';
import { CalendarManager } from '../calendar';
import { traducir } from '../i18n';
import type { EntradaDelPanel, PanelDeProyectos } from '../records/projectPanel';
import { armarAlcance } from '../taskPieces/scope';
import { TasksView } from '../tasks';
import { IconButton } from '../ui/Button';
import { BarraDePestanas } from '../ui/kit';
import { nombreDeEntrada } from './entries';
import styles from './Workstreams.module.css';

export interface OpenEntryProps {
  onNavigateToAtlasEntity: (name: string) => void;
  onNavigateToDailyNote: (date: string) => void;
  entry: EntradaDelPanel;
  panel: PanelDeProyectos;
  onClose: () => void;
}

/** One project or workstream: its tasks and its calendar. */
export function OpenEntry({ entry, panel, onClose, ...ways }: OpenEntryProps) {
  const [tab, setTab] = useState<'tareas' | 'calendario'>('tareas');
  const alcance = useMemo(() => armarAlcance(entry, panel), [entry, panel]);
  return (
    <div className={styles.open}>
      <header>
        <IconButton label={traducir('Volver')} onClick={onClose}>
          <ArrowLeft size={17} aria-hidden="true" />
        </IconButton>
        <h1>{nombreDeEntrada(entry)}</h1>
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
    </div>
  );
}
