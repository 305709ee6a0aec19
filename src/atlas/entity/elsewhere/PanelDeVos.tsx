/*
 * Shows the user what is next for them in this workspace: the first few tasks by due date and the
 * first few meetings in the order they come. Both lists are cut from content that the page has
 * already read, and a row or button leads on to the full tab or the recap. The offer to register
 * one's voice depends on a query of its own.
 */
import { useQuery } from '@tanstack/react-query';
import { Mic, SquareCheckBig } from 'lucide-react';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { hayModeloDeHuella } from '../../../capture/voice';
import { traducir } from '../../../i18n';
import { LOOKS } from '../../../items/looks';
import type { KnowledgeEntity } from '../../../records/entity';
import { etiquetaDeVencimiento } from '../../../taskPieces/dates';
import { Button } from '../../../ui/Button';
import { useAtlasActions, useAtlasHost } from '../../contexts';
import { EmptySection } from '../../pieces/EmptySection';
import { SectionHeader } from '../../pieces/SectionHeader';
import { SectionRow } from '../../pieces/SectionRow';
import { meetingDateLabel } from '../dates';
import { TASKS_COLOR } from '../previews';
import type { EntityContent } from '../useEntityContent';
import styles from './elsewhere.module.css';

/**
 * For the tasks as well as for the meetings, and also the limit past which a button to see them
 * all appears.
 */
const SHOWN = 5;

/** What is on the user's own plate here: what is due first, and the last meetings. */
export function PanelDeVos({
  entity,
  content: { tareas, quedan, reuniones, cargando },
}: {
  entity: KnowledgeEntity;
  content: EntityContent;
}) {
  const { onNavigateToRecap } = useAtlasHost();
  const { onSelectEntity } = useAtlasActions();
  // Undefined until it is answered, so the offer stays away rather than appearing and vanishing.
  // The key names neither workspace nor entity: one answer serves them all.
  const { data: hayModelo } = useQuery({ queryKey: ['voice model'], queryFn: hayModeloDeHuella });
  // Copied first, because `sort` reorders in place and the array belongs to the content that other
  // tabs use. Tasks without a date count as '9', which comes after a year beginning with 2:
  // '2026-01-05', '2027-03-09', then those with none. Cutting comes after sorting, or an urgent
  // task far down the list would be lost.
  const next = [...tareas]
    .sort((a, b) => (a.due_date ?? '9').localeCompare(b.due_date ?? '9'))
    .slice(0, SHOWN);
  // Opens the tab by selecting the same entity again with that tab asked for. It is shown from the
  // sixth item on: with five, all are on the panel already.
  const all = (pestana: 'tareas' | 'reuniones') => (
    <Button size="sm" variant="quiet" onClick={() => onSelectEntity(entity, pestana)}>
      {traducir('Ver todas')}
    </Button>
  );
  // The tasks keep their section even when there are none, with a text that also covers the time
  // of loading. The meetings' section is left out when empty.
  return (
    <>
      {hayModelo && (
        <div className={styles.voice}>
          <p>
            {traducir('Con tu voz registrada, los recaps saben qué dijiste vos y qué te toca.')}
          </p>
          <Button
            size="sm"
            icon={<Mic size={13} />}
            onClick={() => sendWindowEvent('qv:abrir-mi-voz', undefined)}
          >
            {traducir('Mi voz')}
          </Button>
        </div>
      )}
      <section>
        <SectionHeader
          titulo={traducir('Tus próximas tareas')}
          n={tareas.length + quedan.tareas}
          Icono={SquareCheckBig}
          color={TASKS_COLOR}
          accion={tareas.length > SHOWN && all('tareas')}
        />
        {next.length === 0 && (
          <EmptySection
            compacto
            cargando={cargando}
            titulo={traducir('No tenés tareas abiertas en este espacio.')}
          />
        )}
        {next.map(({ id, title, due_date }, index) => (
          <SectionRow
            key={id}
            titulo={title}
            primera={index === 0}
            derecha={etiquetaDeVencimiento(due_date)}
            onClick={() => onSelectEntity(entity, 'tareas')}
          />
        ))}
      </section>
      {reuniones.length > 0 && (
        <section>
          <SectionHeader
            titulo={traducir('Tus últimas reuniones')}
            n={reuniones.length}
            {...LOOKS.recap}
            accion={reuniones.length > SHOWN && all('reuniones')}
          />
          {reuniones.slice(0, SHOWN).map((meeting, index) => (
            <SectionRow
              key={meeting.id}
              titulo={meeting.name || traducir('Recap')}
              primera={index === 0}
              derecha={meetingDateLabel(meeting)}
              onClick={() => onNavigateToRecap(meeting.id)}
            />
          ))}
        </section>
      )}
    </>
  );
}
