import {
  type KeyboardEvent,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useAuth } from '../../backend/session';
import { useMayIn, useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { useDialogFocus } from '../../ui/dialogFocus';
import type { Ancla } from '../../ui/kit';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import type { Resultado } from './buscar';
import { enOrden } from './buscar';
import { CampoDePaleta } from './CampoDePaleta';
import type { FilaDePaleta, FilaDeTarea } from './filas';
import { idDeFila, ListaDeResultados } from './ListaDeResultados';
import { MenuDeTareaHallada } from './MenuDeTareaHallada';
import styles from './PaletaDeComandos.module.css';
import { useBusqueda } from './useBusqueda';
import { useEleccion } from './useEleccion';
import { useTarda } from './useTarda';

interface PaletaDeComandosProps {
  open: boolean;
  onClose: () => void;
  /** Opens or creates what was chosen; the palette closes by itself. */
  onSelect: (fila: FilaDePaleta) => void;
}

/** The workspace-wide box to search or create. */
export function PaletaDeComandos({ open, ...paleta }: PaletaDeComandosProps) {
  const { selectedWorkspaceId } = useWorkspace();
  if (!open) return null;
  return <Paleta key={selectedWorkspaceId} workspaceId={selectedWorkspaceId} {...paleta} />;
}

/** Only whoever may create nothing is left without a row. */
function textoSinNada(mayWrite: boolean, { texto }: Resultado) {
  if (mayWrite) return traducir('Escribí para buscar en el workspace o crear algo nuevo');
  return texto ? traducir('Sin resultados') : traducir('Escribí para buscar en el workspace');
}

interface PaletaProps extends Omit<PaletaDeComandosProps, 'open'> {
  workspaceId: string | null;
}

function Paleta({ workspaceId, onClose, onSelect }: PaletaProps) {
  const { getToken } = useAuth();
  const mayWrite = useMayIn(workspaceId, 'write');
  const [query, setQuery] = useState('');
  const [menu, setMenu] = useState<{ fila: FilaDeTarea; ancla: Ancla } | null>(null);
  const { loading, buscando, resultado, firme } = useBusqueda({ query, workspaceId, getToken });
  const ocupada = useTarda(loading || buscando);
  const secciones = useMemo(() => enOrden(resultado), [resultado]);
  const filas = useMemo(() => secciones.flatMap((seccion) => seccion.filas), [secciones]);
  const { elegida, conPuntero, mover, senalar, soltar } = useEleccion(filas, firme);

  const backdrop = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const listId = useId();
  useOverlay({ inside: panel, press: backdrop, onClose });
  useDialogFocus(panel);
  useBlurredPage();

  const elegir = (fila: FilaDePaleta) => {
    onSelect(fila);
    onClose();
  };

  // Whoever types fast presses Enter before it is known what there is. Nothing is made unseen.
  const [espera, setEspera] = useState(false);
  const sabe = firme && !loading;
  const alSaber = useEffectEvent(() => {
    setEspera(false);
    if (elegida && elegida.kind !== 'create') elegir(elegida);
  });
  useEffect(() => {
    if (espera && sabe) alSaber();
  }, [espera, sabe]);

  const abrirMenu = () => {
    const row = elegida && document.getElementById(idDeFila(listId, elegida));
    if (row && elegida.kind === 'task') {
      setMenu({ fila: elegida, ancla: row.getBoundingClientRect() });
    }
  };

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    const withCommand = event.metaKey || event.ctrlKey;
    const action = {
      ArrowDown: () => mover(1),
      ArrowUp: () => mover(-1),
      Enter: () => (sabe ? elegida && elegir(elegida) : setEspera(true)),
      '.': withCommand ? abrirMenu : undefined,
    }[event.key];
    if (!action) return;
    event.preventDefault();
    action();
  };

  return (
    <Portal>
      <div ref={backdrop} className={styles.backdrop} style={{ zIndex: LAYERS.paletteBackdrop }} />
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={mayWrite ? traducir('Buscar o crear') : traducir('Buscar')}
        tabIndex={-1}
        className={styles.panel}
        style={{ zIndex: LAYERS.palette }}
      >
        <CampoDePaleta
          valor={query}
          ocupada={ocupada}
          listId={listId}
          activa={elegida && idDeFila(listId, elegida)}
          onKeyDown={onKeyDown}
          onCambiar={(texto) => {
            setQuery(texto);
            setEspera(false);
            soltar();
          }}
        />
        <ListaDeResultados
          id={listId}
          secciones={secciones}
          q={resultado.texto}
          nota={
            resultado.crearPrimero && mayWrite
              ? traducir('No encontramos «{{q}}». Podés crearlo:', { q: resultado.texto })
              : null
          }
          vacia={loading && ocupada ? traducir('Cargando…') : textoSinNada(mayWrite, resultado)}
          elegida={elegida}
          sigue={!conPuntero}
          onSenalar={senalar}
          onElegir={elegir}
          onMenu={(fila, ancla) => setMenu({ fila, ancla })}
        />
      </div>
      {menu && (
        <MenuDeTareaHallada
          {...menu}
          workspaceId={String(workspaceId)}
          onCerrar={() => setMenu(null)}
          onHecho={onClose}
          onVer={() => elegir(menu.fila)}
        />
      )}
    </Portal>
  );
}

/** Not by a rule on what the page has: each new element would have the styles of all others found anew. */
function useBlurredPage() {
  useLayoutEffect(() => {
    const page = document.getElementById('root');
    page?.classList.add(styles.behind ?? '');
    return () => page?.classList.remove(styles.behind ?? '');
  }, []);
}
