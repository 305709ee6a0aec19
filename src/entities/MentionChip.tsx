import {
  type ComponentProps,
  type CSSProperties,
  type FocusEvent,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type SyntheticEvent,
  useEffect,
  useEffectEvent,
  useState,
} from 'react';
import { esPunteroGrueso } from '../platform/detect';
import { normalizarTipoDeEntidad } from '../records/entity';
import type { Icono } from '../ui/kit';
import { movedOff, movedOnto } from '../ui/movedOnto';
import { useTheme } from '../ui/theme';
import { DEMORA_DE_CIERRE, DEMORA_DE_TARJETA } from './mentions';
import {
  ESTILO_DE_PILDORA,
  ESTILO_DE_TEXTO_DE_PILDORA,
  entityPillStyle,
  type OpcionesDePildora,
} from './pillStyle';
import { type ContenidoDeTarjeta, TarjetaDeMencion } from './TarjetaDeMencion';
import { ICONOS_DE_TIPO } from './types';
import { useHoverCard } from './useHoverCard';
import { SIN_FICHA, useMentionCard } from './useMentionCard';

type PropsDeElemento = ComponentProps<'span'> & { 'data-mencion': string };

export interface MentionChipProps
  extends ContenidoDeTarjeta,
    Pick<OpcionesDePildora, 'tamano' | 'intensidad' | 'confirmado'> {
  /** Shown in the place of the name. */
  etiqueta?: string;
  children?: ReactNode;
  /** Null for none; that of the type when absent. */
  icono?: Icono | null;
  /** A ready element, in place of `icono`. */
  iconoNodo?: ReactNode;
  estilo?: CSSProperties;
  title?: string;
  /** Draws the chip itself, as an element that takes these props. */
  render?: (props: PropsDeElemento, state: { ocupado: boolean }) => ReactNode;
  sinTarjeta?: boolean;
  onAbierta?: () => void;
  onTarjeta?: (isOpen: boolean) => void;
}

type Tarjeta = { ancla: Element; fijada: boolean };

/** Somebody or something of the atlas, by name: pointing at it opens a card, a click its page. */
export function MentionChip({
  nombre,
  tipo = 'entity',
  id,
  existe,
  acciones,
  pista,
  onCrear,
  title,
  render,
  sinTarjeta = false,
  onAbierta,
  onTarjeta,
  ...look
}: MentionChipProps) {
  const kind = normalizarTipoDeEntidad(tipo);
  const mention = useMentionCard({ nombre, tipo, id, existe });
  const [ocupado, setOcupado] = useState(false);
  const hover = useHoverCard<Tarjeta>({ abre: DEMORA_DE_TARJETA, cierra: DEMORA_DE_CIERRE });
  useTold(hover.card !== null, onTarjeta);

  const onPoint = ({ currentTarget: ancla }: MouseEvent | FocusEvent) => {
    if (sinTarjeta || esPunteroGrueso()) return;
    mention.precargar();
    hover.openSoon((open) => open ?? { ancla, fijada: false });
  };
  const onLeave = () => hover.closeSoon(({ fijada }) => fijada);

  async function open(event: SyntheticEvent) {
    event.preventDefault();
    event.stopPropagation();
    hover.keep();
    if (ocupado) return;
    const ancla = event.currentTarget;
    setOcupado(true);
    const outcome = await mention.abrir();
    setOcupado(false);
    if (outcome === SIN_FICHA) {
      hover.set({ ancla, fijada: true });
      return;
    }
    hover.set(null);
    onAbierta?.();
  }

  const props: PropsDeElemento = {
    role: 'link',
    tabIndex: 0,
    'aria-label': mention.nombre,
    'data-mencion': kind,
    title: title ?? (sinTarjeta ? mention.nombre : undefined),
    onMouseMove: (event) => movedOnto(event) && onPoint(event),
    onMouseLeave(event) {
      movedOff(event);
      onLeave();
    },
    onFocus: onPoint,
    onBlur: onLeave,
    onClick: open,
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key === 'Enter' || event.key === ' ') open(event);
    },
  };

  return (
    <>
      {render ? (
        render(props, { ocupado })
      ) : (
        <Chip {...look} nombre={mention.nombre} kind={kind} ocupado={ocupado} element={props} />
      )}
      {hover.card && (
        <TarjetaDeMencion
          nombre={nombre}
          id={id}
          existe={existe}
          acciones={acciones}
          pista={pista}
          onCrear={onCrear}
          {...hover.card}
          tipo={kind}
          onCerrar={() => hover.set(null)}
          onEntrar={hover.keep}
          onSalir={onLeave}
        />
      )}
    </>
  );
}

interface ChipProps
  extends Pick<
    MentionChipProps,
    | 'etiqueta'
    | 'children'
    | 'icono'
    | 'iconoNodo'
    | 'estilo'
    | 'tamano'
    | 'intensidad'
    | 'confirmado'
  > {
  nombre: string;
  kind: keyof typeof ICONOS_DE_TIPO;
  ocupado: boolean;
  element: PropsDeElemento;
}

function Chip({
  nombre,
  kind,
  ocupado,
  element,
  etiqueta,
  children,
  icono: Icono = ICONOS_DE_TIPO[kind],
  iconoNodo,
  estilo,
  ...options
}: ChipProps) {
  const { isDark } = useTheme();
  const style: CSSProperties = {
    ...entityPillStyle(kind, isDark, options),
    ...ESTILO_DE_PILDORA,
    flexShrink: 0,
    cursor: ocupado ? 'wait' : 'pointer',
    ...estilo,
  };
  return (
    <span {...element} style={style}>
      {(iconoNodo || Icono) && (
        <span style={ESTILO_DE_ICONO}>{iconoNodo ?? (Icono && <Icono size={10} />)}</span>
      )}
      {children ?? <span style={ESTILO_DE_TEXTO_DE_PILDORA}>{etiqueta ?? nombre}</span>}
    </span>
  );
}

const ESTILO_DE_ICONO = { display: 'grid', flex: 'none' } as const;

/** Says when the card opens and closes, also when it goes with its chip. */
function useTold(isOpen: boolean, onTarjeta: ((isOpen: boolean) => void) | undefined) {
  const tell = useEffectEvent((isOpen: boolean) => onTarjeta?.(isOpen));
  useEffect(() => {
    if (!isOpen) return;
    tell(true);
    return () => tell(false);
  }, [isOpen]);
}
