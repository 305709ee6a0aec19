import { Waypoints, X } from 'lucide-react';
import { useMemo, useRef } from 'react';
import { entityTypeColors, frenteColors } from '../../entities/colours';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { normalizarTipoDeEntidad } from '../../records/entity';
import { IconButton } from '../../ui/Button';
import { useDialogFocus } from '../../ui/dialogFocus';
import type { Ancla } from '../../ui/kit';
import { rectDeAncla, sinZoom } from '../../ui/kit/menu/placement';
import { ListaDeOpciones, type Opcion } from '../../ui/ListaDeOpciones';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { usePosicionFlotante } from '../../ui/posicionFlotante';
import { useTheme } from '../../ui/theme';
import { useBothRefs } from '../../ui/useBothRefs';
import { type DestinoDeMover, esElOrigen, nombresDeProyectos } from './rules';
import styles from './SelectorDeDestino.module.css';

export interface SelectorDeDestinoProps {
  ancla: Ancla;
  destinos: readonly DestinoDeMover[];
  cargando?: boolean;
  /** The projects that the item is being moved out of: what stands for nothing else isn't offered. */
  desde?: readonly (number | string)[] | null;
  /** The ids of what already has the item. */
  yaEn?: readonly (number | string | null | undefined)[];
  titulo?: string | null;
  textoVacio?: string;
  onElegir: (destino: DestinoDeMover) => void;
  onCerrar: () => void;
}

/** Chooses the project, workstream or organization under which an item is filed. */
export function SelectorDeDestino({
  ancla,
  destinos,
  cargando = false,
  desde,
  yaEn = [],
  titulo,
  textoVacio = traducir('No hay proyectos ni watchlists en este workspace'),
  onElegir,
  onCerrar,
}: SelectorDeDestinoProps) {
  const { theme } = useTheme();
  const box = useRef<HTMLDivElement>(null);
  const anchor = useMemo(() => sinZoom(rectDeAncla(ancla)), [ancla]);
  const [place, style] = usePosicionFlotante(anchor);
  const hold = useBothRefs(box, place);
  useDialogFocus(box);
  useOverlay({ inside: box, onClose: onCerrar });

  const offered = destinos.filter((destino) => !esElOrigen(destino, desde));
  const isThere = new Set(yaEn.map(String));
  return (
    <Portal>
      <div
        ref={hold}
        role="dialog"
        aria-label={traducir('Mover a…')}
        tabIndex={-1}
        className={styles.panel}
        style={{ ...style, zIndex: LAYERS.popupMenu }}
      >
        <header className={styles.header}>
          <h2>{titulo ? traducir('Mover «{{t}}» a…', { t: titulo }) : traducir('Mover a…')}</h2>
          <IconButton label={traducir('Cerrar')} size="sm" onClick={onCerrar}>
            <X size={14} />
          </IconButton>
        </header>
        <ListaDeOpciones
          theme={theme}
          umbral={6}
          altoMax={300}
          opciones={offered.map((destino) => optionOf(destino, isThere.has(String(destino.id))))}
          textoVacio={cargando ? traducir('Cargando…') : textoVacio}
          onElegir={(option) => {
            const destino = offered.find(({ clave }) => clave === option?.id);
            if (destino) onElegir(destino);
          }}
          onCerrar={onCerrar}
        />
        {cargando && offered.length > 0 && (
          <p className={styles.loading}>{traducir('Cargando watchlists…')}</p>
        )}
      </div>
    </Portal>
  );
}

function optionOf(destino: DestinoDeMover, isThere: boolean): Opcion<string> {
  const { clave, tipo, nombre, proyectos } = destino;
  const isFrente = tipo === 'workstream';
  const type = tipo === 'proyecto' ? 'project' : normalizarTipoDeEntidad(tipo);
  const Icono = isFrente ? Waypoints : ICONOS_DE_TIPO[type];
  return {
    id: clave,
    label: nombre || nombresDeProyectos(proyectos),
    icon: <Icono size={13} />,
    color: isFrente ? frenteColors.base : entityTypeColors[type],
    ...(isFrente && proyectos.length > 1 ? { count: proyectos.length } : {}),
    ...(isThere ? { disabled: true, title: traducir('Ya está ahí') } : {}),
  };
}
