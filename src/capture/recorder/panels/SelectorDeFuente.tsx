import { AppWindow, Monitor } from 'lucide-react';
import { type RefObject, useRef } from 'react';
import { traducir } from '../../../i18n';
import { askHost, type ScreenSource } from '../../../platform/desktopBridge';
import { detectOs } from '../../../platform/detect';
import { Button } from '../../../ui/Button';
import { useDropDown, windowSize } from '../../../ui/floating';
import { LAYERS } from '../../../ui/layers';
import { useOverlay } from '../../../ui/overlays';
import { Portal } from '../../../ui/Portal';
import type { Fuentes } from '../useFuentes';
import styles from './sources.module.css';

interface SelectorDeFuenteProps {
  fuentes: Fuentes;
  trigger: RefObject<HTMLButtonElement | null>;
}

const WIDTH = 560;
const ROOM = 320;
const HEIGHT = { least: 200, most: 420 };

/** Every screen and window that can be looked at. */
export function SelectorDeFuente({ fuentes, trigger }: SelectorDeFuenteProps) {
  const panel = useRef<HTMLDivElement>(null);
  const close = () => fuentes.setSelectorAbierto(false);
  useOverlay({ inside: [panel, trigger], onClose: close, press: 'swallow' });
  const place = useDropDown({
    open: true,
    trigger,
    room: ROOM,
    gap: 6,
    width: () => Math.min(WIDTH, windowSize().width - 32),
  });
  if (!place) return null;
  const maxHeight = Math.min(HEIGHT.most, Math.max(HEIGHT.least, place.space - 24));
  return (
    <Portal>
      <div
        ref={panel}
        role="dialog"
        aria-label={traducir('Qué se mira')}
        className={styles.picker}
        style={{ ...place.style, width: place.width, maxHeight, zIndex: LAYERS.floatingList }}
      >
        <div className={styles.tiles}>
          {tilesOf(fuentes).map(({ source, picture }) => (
            <Tile
              key={source.id}
              source={source}
              picture={picture}
              isChosen={source.id === (fuentes.fuenteElegida?.id ?? '')}
              onElegir={() => fuentes.elegirFuente(source)}
            />
          ))}
        </div>
        <Footer fuentes={fuentes} />
      </div>
    </Portal>
  );
}

/** The whole screen has no id: it is what is looked at as long as nothing is chosen. */
function tilesOf({ fuentes, miniaturas }: Fuentes) {
  const [first, ...others] = fuentes.filter(({ tipo }) => tipo === 'pantalla');
  const windows = fuentes.filter(({ tipo }) => tipo === 'ventana');
  const whole: ScreenSource = { id: '', nombre: traducir('Pantalla completa'), tipo: 'pantalla' };
  const pictureOf = ({ id, miniatura }: ScreenSource) => miniatura ?? miniaturas[id];
  return [
    { source: whole, picture: first && pictureOf(first) },
    ...[...others, ...windows].map((source) => ({ source, picture: pictureOf(source) })),
  ];
}

interface TileProps {
  source: ScreenSource;
  picture: string | undefined;
  isChosen: boolean;
  onElegir: () => void;
}

function Tile({ source, picture, isChosen, onElegir }: TileProps) {
  const { nombre, app, icono, tipo, sugerida, otroEscritorio } = source;
  const Icono = tipo === 'ventana' ? AppWindow : Monitor;
  const details = [app !== nombre && app, otroEscritorio && traducir('otro escritorio')];
  return (
    <button
      type="button"
      className={styles.tile}
      aria-pressed={isChosen}
      title={app ? `${nombre} — ${app}` : nombre}
      onClick={onElegir}
    >
      <span className={styles.picture}>
        {picture ? <img src={picture} alt="" /> : <Icono size={24} aria-hidden="true" />}
        {sugerida && <small>{traducir('en llamada')}</small>}
      </span>
      <span className={styles.names}>
        <b>
          {icono && <img src={icono} alt="" />}
          {nombre}
        </b>
        <span>{details.filter(Boolean).join(' · ')}</span>
      </span>
    </button>
  );
}

function Footer({ fuentes }: { fuentes: Fuentes }) {
  const { permisoPantalla, cargandoFuentes } = fuentes;
  if (cargandoFuentes) return <footer>{traducir('Buscando ventanas…')}</footer>;
  if (permisoPantalla && permisoPantalla !== 'granted') {
    return (
      <footer>
        {traducir(
          'macOS no nos deja ver las ventanas: falta el permiso de Grabación de pantalla. La pantalla completa sigue funcionando.',
        )}
        <Button
          size="sm"
          onClick={() => void askHost((host) => host.screenshots?.abrirPermisos?.())}
        >
          {traducir('Abrir Ajustes del sistema')}
        </Button>
        {traducir('Después de darlo hay que cerrar y volver a abrir Quorvanelle.')}
      </footer>
    );
  }
  const hint = hintFor(fuentes.fuentes);
  return hint && <footer>{hint}</footer>;
}

function hintFor(sources: readonly ScreenSource[]): string | null {
  if (detectOs() === 'windows') {
    return traducir(
      'Una ventana minimizada no se puede capturar: mientras esté así se graba la pantalla.',
    );
  }
  if (!sources.some(({ tipo }) => tipo === 'ventana')) {
    return traducir('No aparece ninguna ventana abierta para elegir.');
  }
  if (!sources.some(({ otroEscritorio }) => otroEscritorio)) return null;
  return traducir('Las de otro escritorio se capturan igual, sin que tengas que ir hasta allá.');
}
