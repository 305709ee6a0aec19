import { traducir } from '../../i18n';
import type { ScreenTask } from '../../records/task';
import { esSoloLectura } from '../../records/taskReadOnly';
import { useLabelInRow } from '../../ui/rowName';
import styles from './chips.module.css';
import { useTimeline } from './context';
import type { EntidadDeNivel } from './rows';

interface ChipDeResponsableProps {
  task: ScreenTask;
  responsable: EntidadDeNivel;
}

/** Whose task it is: an initial, and the whole name while the row is pointed at. */
export function ChipDeResponsable({ task, responsable }: ChipDeResponsableProps) {
  const { abrir, nombreDePersona } = useTimeline();
  const { id, nombre, declarado } = responsable;
  const name = nombreDePersona(id) ?? nombre ?? traducir('Alguien');
  const label = useLabelInRow(`${traducir('Responsable')} ${name}`);
  const isFixed = esSoloLectura(task);
  const title = [
    traducir('Responsable'),
    name,
    !declarado && traducir('Nadie lo declaró: se dedujo de la única persona relacionada'),
    !isFixed && traducir('Clic para cambiarlo'),
  ]
    .filter(Boolean)
    .join(' · ');
  const look = { className: styles.person, title, 'data-supuesta': declarado ? undefined : '' };
  const contents = (
    <>
      <b>{name.trim().charAt(0).toUpperCase() || '?'}</b>
      <span>{name}</span>
    </>
  );
  if (isFixed) return <span {...look}>{contents}</span>;
  return (
    <button
      {...look}
      type="button"
      aria-label={label}
      aria-haspopup="dialog"
      onClick={({ currentTarget }) =>
        abrir({ que: 'persona', task, ancla: currentTarget.getBoundingClientRect() })
      }
    >
      {contents}
    </button>
  );
}
