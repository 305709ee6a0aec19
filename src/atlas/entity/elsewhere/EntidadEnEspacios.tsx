/*
 * Lists the user's other workspaces that have the same entity, with a card for each.
 * `useNamesakes` tells which there are; each card then reads its own dossier and article from that
 * workspace, so one slow or failing workspace doesn't hold up the others. What is opened from a
 * card goes by a window event that names the workspace to open it in.
 */
import { useQuery } from '@tanstack/react-query';
import { ArrowUpRight, Blocks, Split } from 'lucide-react';
import { getAtlasPage, getEntityDossier } from '../../../backend/calls/atlasEntity';
import { useAuth } from '../../../backend/session';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import { LOOKS } from '../../../items/looks';
import type { KnowledgeEntity } from '../../../records/entity';
import { Button, IconButton } from '../../../ui/Button';
import { Spinner } from '../../../ui/Spinner';
import { SectionHeader } from '../../pieces/SectionHeader';
import { meetingDateLabel } from '../dates';
import styles from './elsewhere.module.css';
import { type Namesake, useNamesakes } from './useNamesakes';

/** What the person's other workspaces know of the same entity. Nobody else is shown it. */
export function EntidadEnEspacios({ entity }: { entity: KnowledgeEntity }) {
  const { otros, separar } = useNamesakes(entity);
  // Also so while the list is being read: the section appears once there is something to show.
  if (otros.length === 0) return null;
  return (
    <section>
      <SectionHeader titulo={traducir('En tus otros espacios')} n={otros.length} Icono={Blocks} />
      <ul className={styles.list}>
        {otros.map((other) => (
          <li key={other.id} className={styles.card}>
            <Elsewhere
              other={other}
              // Oneself is the same everywhere.
              onSeparate={entity.es_yo ? undefined : () => void separar(other)}
            />
          </li>
        ))}
      </ul>
    </section>
  );
}

/**
 * A card shows up to three meetings and a number of tasks, so notes and documents are kept to one.
 * Tasks need more, since the open ones are counted from the rows.
 */
const SHOWN = { note_limit: 1, task_limit: 50, doc_limit: 1, meeting_limit: 3 };

function Elsewhere({
  other,
  onSeparate,
}: {
  other: Namesake;
  onSeparate?: (() => void) | undefined;
}) {
  const { id, workspace, workspace_id: workspaceId, canonical_name: nombre } = other;
  const { getToken } = useAuth();
  // The key has both workspace and id, since this reads from the other workspace and not from the
  // one on the screen.
  const { data, isPending } = useQuery({
    queryKey: ['namesake', workspaceId, id],
    queryFn: async () => {
      // Both are asked for at the same time, and the card needs both: if either fails there is no
      // data, and only the header with its buttons remains.
      const [dossier, article] = await Promise.all([
        getEntityDossier(workspaceId, id, getToken(), SHOWN),
        getAtlasPage(workspaceId, id, getToken()),
      ]);
      return { dossier, summary: article.page?.summary };
    },
  });
  // Wraps one event in another: the outer one carries the workspace, and inside it the name and
  // detail of the event meant for there.
  const open = (evento: string, detail: object) =>
    sendWindowEvent('qv:abrir-en-workspace', { ws: workspaceId, evento, detail });
  // Empty until the dossier is there, so the rest can be worked out without asking. The line with
  // the number waits for `data`, or it would say 0 while still reading.
  const { tasks = [], meetings = [] } = data?.dossier ?? {};
  // Of the tasks read only those pending or in progress count, and those left unread are added: 50
  // read with 40 of them open, and 12 left, make 52.
  const pending =
    tasks.filter(({ status }) => status === 'pending' || status === 'wip').length +
    (data?.dossier?.tasks_left.tareas ?? 0);
  return (
    <>
      <header className={styles.head}>
        <b>{workspace}</b>
        {isPending && <Spinner size="xs" />}
        {onSeparate && (
          <IconButton
            label={traducir('Separar: no es la misma que en {{workspace}}', { workspace })}
            size="sm"
            onClick={onSeparate}
          >
            <Split size={14} />
          </IconButton>
        )}
        <Button
          size="sm"
          variant="quiet"
          icon={<ArrowUpRight size={13} />}
          onClick={() => open('qv:abrir-en-atlas', { nombre })}
        >
          {traducir('Abrir allá')}
        </Button>
      </header>
      {data?.summary && <p>{data.summary}</p>}
      {data && (
        <p className={styles.facts}>
          {pending === 1
            ? traducir('1 tarea abierta')
            : traducir('{{n}} tareas abiertas', { n: pending })}
        </p>
      )}
      {meetings.map((meeting) => (
        <button
          key={meeting.id}
          type="button"
          className={styles.recap}
          onClick={() => open('qv:chat-open-recap', { id: meeting.id })}
        >
          <LOOKS.recap.Icono size={12} color={LOOKS.recap.color} aria-hidden="true" />
          <span>{meeting.name || traducir('Recap')}</span>
          <time>{meetingDateLabel(meeting)}</time>
        </button>
      ))}
    </>
  );
}
