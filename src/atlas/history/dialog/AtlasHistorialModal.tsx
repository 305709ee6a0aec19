/*
 * Shows the changes to the wiki in a modal, narrowed by the origin that a tab picks and grouped
 * under day headings. The picked filter lives in the modal and is also the key of the list, so a
 * change of tab mounts a new list. The list takes its events from useAtlasHistory, cuts them into
 * runs of the same day and hands each event to an EventRow. The div at its foot goes back to the
 * hook through the end ref, and its coming near the visible area makes the hook ask for the next
 * page.
 */
import { Bot, Hand, History, Layers, Plug } from 'lucide-react';
import { useState } from 'react';
import { escribirFecha, traducir } from '../../../i18n';
import type { AtlasHistoryEvent } from '../../../records/atlas';
import { addDays, isoDay } from '../../../records/days';
import { BarraDePestanas, EstadoVacio, MarcoDeModal } from '../../../ui/kit';
import { Spinner } from '../../../ui/Spinner';
import { EventRow } from './EventRow';
import styles from './history.module.css';
import { type OriginFilter, useAtlasHistory } from './useAtlasHistory';

/** Who changed what in the atlas: people, outside assistants, or the server by itself. */
export function AtlasHistorialModal({ onClose }: { onClose: () => void }) {
  const [filter, setFilter] = useState<OriginFilter>('todo');
  return (
    <MarcoDeModal
      Icono={History}
      titulo={traducir('Historial de la wiki')}
      bajada={traducir(
        'Cada reescritura de la wiki, sus aportes y las definiciones, y quién: vos, un modelo por MCP o el proceso de la madrugada',
      )}
      ancho="xl"
      conCruz
      onCerrar={onClose}
    >
      <BarraDePestanas<OriginFilter>
        etiqueta={traducir('Quién')}
        value={filter}
        onChange={setFilter}
        tabs={[
          { key: 'todo', label: traducir('Todo'), icon: Layers },
          { key: 'automatico', label: traducir('Automático'), icon: Bot },
          { key: 'mcp', label: 'MCP', icon: Plug },
          { key: 'manual', label: traducir('Manual'), icon: Hand },
        ]}
      />
      <Events key={filter} filter={filter} onClose={onClose} />
    </MarcoDeModal>
  );
}

/**
 * Keyed by filter in the modal, so no expanded row survives a change of tab. The end marker is
 * rendered in every state, because the hook has nothing to observe without it.
 */
function Events({ filter, onClose }: { filter: OriginFilter; onClose: () => void }) {
  const { events, isFetching, isError, end } = useAtlasHistory(filter);
  // One id for the whole list: opening a row closes the one that was open.
  const [expanded, setExpanded] = useState<AtlasHistoryEvent['id'] | null>(null);
  // The empty state needs a fetch that ended without error; until then no events only means that
  // none have come yet. Events already loaded stay on screen beside the error line.
  const isEmpty = events.length === 0;
  return (
    <div className={styles.events}>
      {isError && !isFetching && (
        <p className={styles.error} role="alert">
          {traducir('No se pudo cargar el historial.')}
        </p>
      )}
      {isEmpty && !isFetching && !isError && (
        <EstadoVacio icon={<History size={28} strokeWidth={1.5} />} title={nothingOf(filter)} />
      )}
      {daysOf(events).map(({ label, items }) => (
        <section key={items[0]?.id}>
          <h3 className={styles.day}>{label}</h3>
          <ul>
            {items.map((event) => (
              <EventRow
                key={event.id}
                event={event}
                isExpanded={expanded === event.id}
                onToggle={() => setExpanded(expanded === event.id ? null : event.id)}
                onClose={onClose}
              />
            ))}
          </ul>
        </section>
      ))}
      <div ref={end} className={styles.end} />
      {isFetching && (
        <p className={styles.loading}>
          <Spinner size="sm" /> {traducir('Cargando…')}
        </p>
      )}
    </div>
  );
}

function nothingOf(filter: OriginFilter): string {
  if (filter === 'todo') return traducir('Todavía no se escribió ningún wiki');
  return filter === 'mcp'
    ? traducir(
        'Ningún modelo cambió la wiki por MCP todavía: aparece acá cuando Claude o ChatGPT le dejan un aporte',
      )
    : traducir('Nada con este origen');
}

/** Neighbours of the same day, by the reader's calendar. */
function daysOf(events: readonly AtlasHistoryEvent[]) {
  const days: { label: string; items: AtlasHistoryEvent[] }[] = [];
  for (const event of events) {
    const label = dayLabel(event.at);
    // Only the last group is compared, so events must come sorted by time. A day that returned
    // after another one would get a second heading.
    const last = days.at(-1);
    if (last?.label === label) last.items.push(event);
    else days.push({ label, items: [event] });
  }
  return days;
}

function dayLabel(at: string): string {
  const moment = new Date(at);
  // A date that can't be parsed gives an empty heading instead of going on to the calendar
  // functions.
  if (Number.isNaN(moment.getTime())) return '';
  const [day, today] = [isoDay(moment), isoDay()];
  if (day === today) return traducir('Hoy');
  if (day === addDays(today, -1)) return traducir('Ayer');
  // Weekday names are in lower case in Spanish, so the first letter is raised: "lunes" becomes
  // "Lunes". An empty text passes through unharmed, as charAt and slice both give an empty string.
  const written = escribirFecha(moment, { weekday: 'long', day: 'numeric', month: 'long' }) ?? '';
  return written.charAt(0).toUpperCase() + written.slice(1);
}
