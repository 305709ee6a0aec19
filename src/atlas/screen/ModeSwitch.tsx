import { FileText, Waypoints } from 'lucide-react';
import { traducir } from '../../i18n';
import { bottomFoot } from '../../ui/bottomNotices';
import { useAtlasActions, useAtlasPlace } from '../contexts';
import styles from './ModeSwitch.module.css';

/** The page of what is open, or the whole atlas as a graph. */
export function ModeSwitch() {
  const { mode } = useAtlasPlace();
  const { showDetail, onAbrirGrafo } = useAtlasActions();
  const modes = [
    {
      key: 'detail',
      label: traducir('Detalle'),
      Icono: FileText,
      go: showDetail,
      title: traducir('Ver la ficha de la etiqueta'),
    },
    {
      key: 'graph',
      label: traducir('Grafo'),
      Icono: Waypoints,
      go: onAbrirGrafo,
      title: traducir('Ver el Atlas como grafo'),
    },
  ];
  return (
    <div ref={bottomFoot} className={styles.switch}>
      {modes.map(({ key, label, Icono, title, go }) => (
        <button key={key} type="button" title={title} aria-pressed={mode === key} onClick={go}>
          <Icono size={13} aria-hidden="true" />
          {/* Bold words are wider: the room is theirs from the start. */}
          <span data-label={label}>{label}</span>
        </button>
      ))}
    </div>
  );
}
