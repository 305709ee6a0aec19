import { useQuery } from '@tanstack/react-query';
import { getEntityDossier } from '../../backend/calls/atlasEntity';
import { entidadesDelWorkspace } from '../../backend/entities';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { escribirFecha, traducir } from '../../i18n';
import type { EntityDossier } from '../../records/atlas';
import { Spinner } from '../../ui/Spinner';
import styles from './SeccionPendiente.module.css';

interface EntidadAbiertaProps {
  nombre: string;
  workspaceId: string;
}

/** Where somebody or something of the atlas is named, and the way there. */
export function EntidadAbierta({ nombre, workspaceId }: EntidadAbiertaProps) {
  const { getToken } = useAuth();
  const dossier = useQuery({
    queryKey: ['seccion-pendiente', workspaceId, 'entidad', nombre],
    queryFn: async () => {
      const entities = await entidadesDelWorkspace(workspaceId, getToken());
      const entity = entities.find(({ canonical_name }) => canonical_name === nombre);
      return entity ? getEntityDossier(workspaceId, entity.id, getToken()) : null;
    },
  });
  if (dossier.isPending) return <Spinner label={traducir('Cargando…')} />;
  if (dossier.isError) {
    return <p className={styles.text}>{traducir('No se pudo leer lo que tiene escrito.')}</p>;
  }
  const groups = dossier.data ? mentionsIn(dossier.data) : [];
  if (groups.every(({ rows }) => rows.length === 0)) {
    return <p className={styles.text}>{traducir('Todavía no aparece en ningún lado.')}</p>;
  }
  return groups.map(
    ({ title, rows }) =>
      rows.length > 0 && (
        <section key={title} className={styles.mentions}>
          <h3>{title}</h3>
          <ul className={styles.list}>
            {rows.map(({ id, text, detail, open }) => (
              <li key={id}>
                <button type="button" onClick={open}>
                  <span>{text}</span>
                  {detail && <span className={styles.detail}>{detail}</span>}
                </button>
              </li>
            ))}
          </ul>
        </section>
      ),
  );
}

const dayOf = (date: string | null | undefined) =>
  (date && escribirFecha(date, { day: 'numeric', month: 'short', year: 'numeric' })) || '';

const mentionsIn = ({ notes, tasks, meetings, documents }: EntityDossier) => [
  {
    title: traducir('Notas diarias'),
    rows: notes.map(({ date, snippet }) => ({
      ...{ id: date, text: snippet, detail: dayOf(date) },
      open: () => sendWindowEvent('qv:open-daily', { date }),
    })),
  },
  {
    title: traducir('Tareas'),
    rows: tasks.map(({ id, title, due_date }) => ({
      ...{ id, text: title, detail: dayOf(due_date) },
      open: () => sendWindowEvent('qv:goto-task', { id }),
    })),
  },
  {
    title: traducir('Recaps'),
    rows: meetings.map(({ id, name, date }) => ({
      ...{ id, text: name || traducir('Sin título'), detail: dayOf(date) },
      open: () => sendWindowEvent('qv:goto-recap', { id }),
    })),
  },
  {
    title: traducir('Documentos'),
    rows: documents.map(({ id, name, updated_at }) => ({
      ...{ id, text: name || traducir('Sin título'), detail: dayOf(updated_at) },
      open: () => sendWindowEvent('qv:chat-open-document', { id }),
    })),
  },
];
