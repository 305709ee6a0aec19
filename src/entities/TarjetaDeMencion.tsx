import { ExternalLink, Plus } from 'lucide-react';
import {
  type ReactNode,
  type RefObject,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useMayIn, useWorkspace } from '../backend/workspace';
import { traducir } from '../i18n';
import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../records/entity';
import { primeraOracion, type ResumenDeEntidad, resumenDeConteos } from '../records/entitySummary';
import { Button } from '../ui/Button';
import { useDialogFocus } from '../ui/dialogFocus';
import { boxOf } from '../ui/floating';
import type { Icono, Vacio } from '../ui/kit';
import { useClosedByMovement } from '../ui/kit/menu/useClosedByMovement';
import { useOverlay } from '../ui/overlays';
import { Portal } from '../ui/Portal';
import { usePosicionFlotante } from '../ui/posicionFlotante';
import { useTheme } from '../ui/theme';
import { useBothRefs } from '../ui/useBothRefs';
import { ANCHO_DE_TARJETA, CAPA_DE_TARJETA } from './mentions';
import { ESTILO_DE_PILDORA, entityPillStyle } from './pillStyle';
import styles from './TarjetaDeMencion.module.css';
import { ICONOS_DE_TIPO, typeLabel } from './types';
import { type Mencion, SIN_FICHA, useMentionCard } from './useMentionCard';

/** A further button of the card. */
export type AccionDeTarjeta = {
  label: string;
  icono?: Icono;
  onClick: () => void;
  /** It takes something away. */
  peligro?: boolean;
};

export type ContenidoDeTarjeta = Mencion & {
  acciones?: readonly (AccionDeTarjeta | Vacio)[];
  /** A last line, such as another way to do the same. */
  pista?: string;
  /** Makes the page in the caller's own way; false says that it didn't work. */
  onCrear?: () => unknown;
};

interface TarjetaDeMencionProps extends ContenidoDeTarjeta {
  /** The element that the card belongs to. */
  ancla: Element;
  /** It was opened by a click, and takes the keyboard. */
  fijada?: boolean;
  onCerrar: () => void;
  onEntrar?: () => void;
  onSalir?: () => void;
}

/** What the atlas knows of somebody or something that is named, and the way there. */
export function TarjetaDeMencion({
  ancla,
  fijada = false,
  acciones = [],
  pista,
  onCrear,
  onCerrar,
  onEntrar,
  onSalir,
  ...mencion
}: TarjetaDeMencionProps) {
  const mention = useMentionCard(mencion);
  const ficha = useFicha(mencion, mention);
  const mayWrite = useMayIn(useWorkspace().selectedWorkspaceId, 'write');
  const [ocupada, setOcupada] = useState(false);
  const [fallo, setFallo] = useState(false);

  const card = useRef<HTMLDivElement>(null);
  const anchor = useMemo(() => ({ current: ancla }), [ancla]);
  const [shifts, setShifts] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is measured again where a keyboard moved it.
  const box = useMemo(() => boxOf(ancla), [ancla, shifts]);
  const [place, style] = usePosicionFlotante(box, { margen: 8 });
  const hold = useBothRefs(card, place);
  useOverlay({ inside: [card, anchor], press: 'pass', onClose: onCerrar });
  useClosedByMovement(card, onCerrar, () => setShifts((times) => times + 1));

  async function busy(work: () => Promise<boolean>) {
    setOcupada(true);
    const isDone = await work().catch(() => false);
    setOcupada(false);
    if (isDone) onCerrar();
    return isDone;
  }

  const abrir = () => busy(async () => (await mention.abrir()) === 'abierta');

  async function crear() {
    setFallo(false);
    const isMade = await busy(async () => {
      if (!onCrear) return mention.crear();
      if ((await onCrear()) === false) return false;
      mention.abrirPronto();
      return true;
    });
    setFallo(!isMade);
  }

  const isMissing = ficha.fase === SIN_FICHA;
  return (
    <Portal>
      <div
        ref={hold}
        role="dialog"
        aria-label={mention.nombre}
        tabIndex={-1}
        data-tarjeta-mencion=""
        className={styles.card}
        style={{ ...style, width: ANCHO_DE_TARJETA, zIndex: CAPA_DE_TARJETA }}
        onMouseEnter={onEntrar}
        onMouseLeave={onSalir}
      >
        <Tipo tipo={mencion.tipo} />
        <strong className={styles.name}>{mention.nombre || mencion.nombre}</strong>
        <Ficha {...ficha} />
        {fallo && (
          <p role="alert" className={styles.failure}>
            {traducir('No se pudo crear la ficha. Probá de nuevo.')}
          </p>
        )}
        <div className={styles.buttons}>
          {(mayWrite || !isMissing) && (
            <Button
              data-foco=""
              size="sm"
              variant="primary"
              busy={ocupada}
              disabled={ficha.fase === 'cargando'}
              icon={isMissing ? <Plus size={13} /> : <ExternalLink size={13} />}
              onClick={isMissing ? crear : abrir}
            >
              {traducir(isMissing ? 'Crear ficha' : 'Abrir ficha')}
            </Button>
          )}
          {acciones.map(
            (accion) => accion && <Accion key={accion.label} accion={accion} onHecha={onCerrar} />,
          )}
        </div>
        {pista && <p className={styles.hint}>{pista}</p>}
      </div>
      {/* After the card, which must be there to take it. */}
      {fijada && <TakesFocus panel={card} />}
    </Portal>
  );
}

function TakesFocus({ panel }: { panel: RefObject<HTMLElement | null> }) {
  useDialogFocus(panel);
  return null;
}

function Tipo({ tipo }: { tipo: string | undefined }) {
  const { isDark } = useTheme();
  const kind = normalizarTipoDeEntidad(tipo);
  const Icono = ICONOS_DE_TIPO[kind];
  return (
    <span
      style={{
        ...entityPillStyle(kind, isDark),
        ...ESTILO_DE_PILDORA,
        minHeight: 18,
        padding: '0 6px',
        fontSize: 10,
      }}
    >
      <Icono size={10} />
      {typeLabel(kind)}
    </span>
  );
}

interface EstadoDeFicha {
  fase: 'cargando' | 'ficha' | typeof SIN_FICHA;
  entidad?: KnowledgeEntity;
  resumen?: ResumenDeEntidad | null;
}

function Ficha({ fase, entidad, resumen }: EstadoDeFicha) {
  if (fase === SIN_FICHA) {
    return <p className={styles.line}>{traducir('Todavía no tiene ficha en el Atlas.')}</p>;
  }
  const line = resumen?.linea || primeraOracion(entidad?.description);
  return (
    <>
      {line && <p className={styles.line}>{line}</p>}
      <Counts isLoading={fase === 'cargando' || (!!entidad && !resumen)} resumen={resumen} />
    </>
  );
}

function Counts({
  isLoading,
  resumen,
}: {
  isLoading: boolean;
  resumen: ResumenDeEntidad | null | undefined;
}): ReactNode {
  if (isLoading) return <span className={styles.skeleton} />;
  if (!resumen) return null;
  const counts = resumenDeConteos(resumen, { mas: resumen.tope, t: traducir });
  return <p className={styles.counts}>{counts ?? traducir('Sin actividad todavía')}</p>;
}

function Accion({ accion, onHecha }: { accion: AccionDeTarjeta; onHecha: () => void }) {
  const { label, icono: Icono, onClick, peligro } = accion;
  return (
    <Button
      size="sm"
      variant="quiet"
      className={peligro ? styles.danger : undefined}
      icon={Icono && <Icono size={13} />}
      onClick={() => {
        onClick();
        onHecha();
      }}
    >
      {label}
    </Button>
  );
}

/** Finds out about the entity, while the card is open. */
function useFicha(
  { nombre, id, existe }: Mencion,
  mention: ReturnType<typeof useMentionCard>,
): EstadoDeFicha {
  const [ficha, setFicha] = useState<EstadoDeFicha>({ fase: 'cargando' });
  const find = useEffectEvent(async (isWanted: () => boolean) => {
    const found = await mention.resolver();
    if (!isWanted()) return;
    if (found === SIN_FICHA) return setFicha({ fase: SIN_FICHA });
    const entidad = typeof found === 'object' ? found : undefined;
    setFicha({ fase: 'ficha', entidad });
    const resumen = entidad && (await mention.resumen(entidad));
    if (resumen && isWanted()) setFicha({ fase: 'ficha', entidad, resumen });
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another mention is looked up anew.
  useEffect(() => {
    let isOpen = true;
    setFicha({ fase: 'cargando' });
    find(() => isOpen);
    return () => {
      isOpen = false;
    };
  }, [nombre, id, existe]);

  return ficha;
}
