import {
  type RefObject,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { abrirEnAtlas } from '../backend/entities';
import { traducir } from '../i18n';
import { esPunteroGrueso, shortcutLabel } from '../platform/detect';
import {
  CIERRE_EN_CONTENIDO,
  DEMORA_EN_CONTENIDO,
  KB_PILL_SELECTOR,
  pildoraDesdeElemento,
} from './mentions';
import { TarjetaDeMencion } from './TarjetaDeMencion';
import { useHoverCard } from './useHoverCard';
import { useMentionActions } from './useMentionCard';

/** With "modificador" only a click with Command or Control opens a name: a plain one edits the text. */
export type ClicEnMencion = 'abrir' | 'modificador';

interface OpenerProps {
  container: RefObject<HTMLElement | null>;
  clic: ClicEnMencion;
}

/**
 * Gives the names that are drawn as pills inside an element their cards, and opens the atlas on a click.
 * Returns what is to be drawn.
 */
export function useMentionOpener(
  container: OpenerProps['container'],
  { clic = 'abrir', activo = true }: { clic?: ClicEnMencion; activo?: boolean } = {},
) {
  return activo ? <MentionOpener container={container} clic={clic} /> : null;
}

type Tarjeta = { ancla: Element } & NonNullable<ReturnType<typeof pildoraDesdeElemento>>;

function MentionOpener({ container, clic }: OpenerProps) {
  const mention = useMentionActions();
  const { card, keep, openSoon, closeSoon, set } = useHoverCard<Tarjeta>({
    abre: DEMORA_EN_CONTENIDO,
    cierra: CIERRE_EN_CONTENIDO,
  });

  const under = useRef<Element | null>(null);

  // Moving, not being over: text that is typed or scrolled under a resting pointer opens nothing.
  const onMove = useEffectEvent((event: MouseEvent) => {
    const pill = pillOf(event);
    if (pill === under.current) return;
    under.current = pill;
    const pildora = pill && pildoraDesdeElemento(pill);
    if (!pildora) return closeSoon();
    mention(pildora).precargar();
    openSoon((open) => (open?.nombre === pildora.nombre ? open : { ...pildora, ancla: pill }));
  });

  const onLeave = useEffectEvent(() => {
    under.current = null;
    // A lifted finger has left nothing.
    if (!esPunteroGrueso()) closeSoon();
  });

  const onClick = useEffectEvent((event: MouseEvent) => {
    const pill = event.button === 0 && pillOf(event);
    const pildora = pill && pildoraDesdeElemento(pill);
    if (!pildora) return;
    const withKey = event.metaKey || event.ctrlKey;
    // A finger rests on nothing: its tap is the only way to the card.
    if (clic === 'modificador' && esPunteroGrueso()) return set({ ...pildora, ancla: pill });
    if (!withKey && (clic === 'modificador' || isSelectingBeyond(pill))) return;
    event.preventDefault();
    event.stopPropagation();
    set(null);
    abrirEnAtlas(pildora.nombre);
  });

  const [element, setElement] = useState<HTMLElement | null>(null);
  useLayoutEffect(() => setElement(container.current));
  useEffect(() => {
    const listening = new AbortController();
    const { signal } = listening;
    element?.addEventListener('mousemove', onMove, { signal });
    element?.addEventListener('mouseleave', onLeave, { signal });
    // Whoever types or selects is busy with the text.
    element?.addEventListener('keydown', () => set(null), { signal });
    element?.addEventListener('mousedown', () => set(null), { signal });
    element?.addEventListener('click', onClick, { signal, capture: true });
    return () => listening.abort();
  }, [element, set]);

  if (!card) return null;
  const modifier = shortcutLabel('').replace('+', '');
  const hint = traducir('También se abre con ⌘ + clic en el nombre.').replace('⌘', modifier);
  return (
    <TarjetaDeMencion
      {...card}
      pista={clic === 'modificador' && !esPunteroGrueso() ? hint : undefined}
      onCerrar={() => set(null)}
      onEntrar={keep}
      onSalir={() => closeSoon()}
    />
  );
}

const pillOf = ({ target }: Event) =>
  target instanceof Element ? target.closest<HTMLElement>(KB_PILL_SELECTOR) : null;

/** The click ends a selection of other text, or of more than the name. */
function isSelectingBeyond(pill: HTMLElement): boolean {
  const selected = String(window.getSelection() ?? '').trim();
  return selected !== '' && selected !== pill.textContent?.trim();
}
