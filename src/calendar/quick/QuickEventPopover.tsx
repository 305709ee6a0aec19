import { CalendarDays, SquareCheckBig } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import type { NewEvent } from '../../records/calendar/event';
import { CampoHora } from '../../ui/CampoHora';
import { Checkbox } from '../../ui/Field';
import { useTheme } from '../../ui/theme';
import type { QuickEvent } from '../contexts';
import type { CalendarCollection } from '../data/useCollections';
import { CalendarChoice } from '../dialog/CalendarChoice';
import { nombreDelDia } from '../names';
import { horaQueAcompana } from '../planner/minutes';
import { FloatingCard } from './FloatingCard';
import { QuickFoot, QuickHead, QuickTitle } from './pieces';
import styles from './Quick.module.css';

interface QuickEventPopoverProps extends QuickEvent {
  /** Those that the person may write to. */
  collections: readonly CalendarCollection[];
  defaultColor: string;
  onSave: (record: NewEvent) => void;
  onOpenDetail: (record: NewEvent) => void;
  onClose: () => void;
}

/** Writes an event on a day or at an hour, also for a task that was dropped there. */
export function QuickEventPopover(props: QuickEventPopoverProps) {
  const { dateStr, clickPos, initialTime, fromTask, collections, defaultColor } = props;
  const { onSave, onOpenDetail, onClose } = props;
  const { theme } = useTheme();
  const [title, setTitle] = useState(fromTask?.title ?? '');
  const [isAllDay, setAllDay] = useState(false);
  const [start, setStart] = useState(initialTime?.startTime ?? '09:00');
  const [end, setEnd] = useState(initialTime?.endTime ?? '10:00');
  const [collectionId, setCollectionId] = useState<string | null>(null);

  const begin = (time: string) => {
    setStart(time);
    setEnd(horaQueAcompana(end, start, time));
  };
  const record = (): NewEvent => ({
    title: title.trim(),
    start_date: dateStr,
    all_day: isAllDay,
    start_time: isAllDay ? null : start,
    end_time: isAllDay ? null : end,
    collection_id: collectionId,
  });
  const save = () => {
    if (title.trim()) onSave(record());
  };
  const day = nombreDelDia(dateStr);
  const hour = { theme, ancho: 64 };
  const colour = collections.find(({ id }) => id === collectionId)?.color ?? defaultColor;
  return (
    <FloatingCard
      at={clickPos}
      width={320}
      label={traducir('Nuevo evento')}
      unsaved={title !== (fromTask?.title ?? '')}
      onClose={onClose}
      alinear="centro"
    >
      <QuickHead
        Icono={fromTask ? SquareCheckBig : CalendarDays}
        colour={colour}
        onClose={onClose}
        title={fromTask ? `${traducir('Agendar tarea')} · ${day}` : day}
      />
      <QuickTitle
        label={traducir('Nombre del evento')}
        value={title}
        onChange={setTitle}
        onEnter={save}
      />
      <div className={styles.times}>
        <Checkbox checked={isAllDay} onChange={setAllDay}>
          {traducir('Todo el día')}
        </Checkbox>
        {!isAllDay && (
          <span>
            <CampoHora {...hour} etiqueta={traducir('Empieza')} value={start} onChange={begin} />
            –
            <CampoHora {...hour} etiqueta={traducir('Termina')} value={end} onChange={setEnd} />
          </span>
        )}
      </div>
      {collections.length > 0 && (
        <div className={styles.choice}>
          {fromTask && <span>{traducir('¿En qué calendario?')}</span>}
          <CalendarChoice
            collections={collections}
            valor={collectionId}
            onChange={setCollectionId}
          />
        </div>
      )}
      <QuickFoot
        label={traducir('Guardar')}
        canSave={title.trim() !== ''}
        onSave={save}
        onMore={() => onOpenDetail(record())}
      />
    </FloatingCard>
  );
}
