import { FileText, ListTodo, Mic, NotebookPen } from 'lucide-react';
import { useState } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { BarraDePestanas, NoSePudoLeer } from '../../ui/kit';
import { type AtlasPlace, useAtlasHost } from '../contexts';
import { EntityHeader } from '../header/EntityHeader';
import { EmptySection } from '../pieces/EmptySection';
import { SectionHeader } from '../pieces/SectionHeader';
import { SectionRow } from '../pieces/SectionRow';
import { ConnectionsTab } from '../relations/ConnectionsTab';
import { folderDateLabel, meetingDateLabel } from './dates';
import styles from './FichaDeEntidad.module.css';
import type { Pestana } from './pestanas';
import { useDossier } from './useDossier';

interface FichaDeEntidadProps {
  entity: KnowledgeEntity;
  pestanaPedida: AtlasPlace['pestanaPedida'];
}

/** The page of an entity. It stays on the chosen tab when another entity is opened. */
export function FichaDeEntidad({ entity, pestanaPedida }: FichaDeEntidadProps) {
  const [tab, setTab] = useState<Pestana>('info');
  const [applied, setApplied] = useState(pestanaPedida);
  if (applied !== pestanaPedida) {
    setApplied(pestanaPedida);
    if (pestanaPedida) setTab(pestanaPedida.pestana);
  }
  const tabs: { key: Pestana; label: string }[] = [
    { key: 'info', label: traducir('Resumen') },
    { key: 'conexiones', label: traducir('Conexiones') },
  ];
  const shown = tabs.some(({ key }) => key === tab) ? tab : 'info';
  return (
    <article className={styles.page} aria-label={entity.canonical_name}>
      <EntityHeader key={`header ${entity.id}`} entity={entity} />
      <div className={styles.tabs}>
        <BarraDePestanas tabs={tabs} value={shown} onChange={setTab} />
      </div>
      <div key={entity.id} className={styles.body}>
        {shown === 'conexiones' ? <ConnectionsTab entity={entity} /> : <Mentions entity={entity} />}
      </div>
    </article>
  );
}

function Mentions({ entity }: { entity: KnowledgeEntity }) {
  const host = useAtlasHost();
  const { dossier, estado, recargar } = useDossier(host.workspaceId, entity);
  if (estado === 'fallo') {
    return (
      <NoSePudoLeer
        texto={traducir('No se pudo leer lo que tiene esta etiqueta.')}
        onReintentar={recargar}
      />
    );
  }
  if (!dossier) return <EmptySection cargando />;
  const { notes, tasks, meetings, documents } = dossier;
  const sections = [
    {
      ...{ titulo: traducir('Tareas'), Icono: ListTodo },
      rows: tasks.map(({ id, title, due_date }) => ({
        ...{ id, titulo: title, date: folderDateLabel(due_date) },
        open: () => sendWindowEvent('qv:goto-task', { id }),
      })),
    },
    {
      ...{ titulo: traducir('Recaps'), Icono: Mic },
      rows: meetings.map((meeting) => ({
        ...{ id: meeting.id, titulo: meeting.name, date: meetingDateLabel(meeting) },
        open: () => host.onNavigateToRecap(meeting.id),
      })),
    },
    {
      ...{ titulo: traducir('Documentos'), Icono: FileText },
      rows: documents.map(({ id, name, updated_at }) => ({
        ...{ id, titulo: name, date: folderDateLabel(updated_at) },
        open: () => host.onNavigateToDocument(id),
      })),
    },
    {
      ...{ titulo: traducir('Notas diarias'), Icono: NotebookPen },
      rows: notes.map(({ date, snippet }) => ({
        ...{ id: date, titulo: snippet, date: folderDateLabel(date) },
        open: () => host.onNavigateToDailyNote(date),
      })),
    },
  ].filter(({ rows }) => rows.length > 0);
  if (sections.length === 0) {
    return <EmptySection titulo={traducir('Todavía no aparece en ningún lado.')} />;
  }
  return sections.map(({ titulo, Icono, rows }) => (
    <section key={titulo} className={styles.section}>
      <SectionHeader titulo={titulo} n={rows.length} Icono={Icono} />
      {rows.map(({ id, titulo: title, date, open }, index) => (
        <SectionRow
          key={id}
          titulo={title || traducir('Sin título')}
          derecha={date}
          primera={index === 0}
          onClick={open}
        />
      ))}
    </section>
  ));
}
