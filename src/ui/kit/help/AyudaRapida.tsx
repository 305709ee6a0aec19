import { useEffect, useState } from 'react';
import { TooltipDeAyuda } from './TooltipDeAyuda';

const DELAY = 250;
const AREA = '.qv-ayuda-rapida';
const PARKED = 'data-ayuda-title';
const TELLING = `[title], [data-ayuda], [data-cortable], [${PARKED}]`;

interface Ayuda {
  texto: string;
  element: Element;
}

/**
 * Quick tooltips in place of the browser's slow ones, for every element with a `title` or a
 * "data-ayuda" inside an area of the class "qv-ayuda-rapida". Mounted once in a screen. A text with
 * "data-cortable" is told whole where it is cut off.
 */
export function AyudaRapida() {
  const [help, setHelp] = useState<Ayuda | null>(null);
  useEffect(() => watchPointer(setHelp), []);
  return help && <TooltipDeAyuda texto={help.texto} element={help.element} />;
}

function watchPointer(show: (help: Ayuda | null) => void): () => void {
  let current: Element | null = null;
  /** Who would show a tooltip of the browser's: the same, or what it stands in. */
  let titled: Element | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const hide = () => {
    if (titled) giveTitleBack(titled);
    current = titled = null;
    clearTimeout(timer);
    show(null);
  };
  const onOver = ({ target }: Event) => {
    const element = target instanceof Element ? target.closest(TELLING) : null;
    if (element === current) return;
    hide();
    if (!element?.closest(AREA)) return;
    current = element;
    titled = element.closest('[title]');
    const title = titled?.getAttribute('title');
    if (titled) parkTitle(titled);
    timer = setTimeout(() => {
      // A row that is pointed at may leave its text less room than before.
      const texto = isCut(element)
        ? element.textContent
        : element.getAttribute('data-ayuda') || title;
      if (texto && element === current && element.isConnected) show({ texto, element });
    }, DELAY);
  };
  const onOut = ({ relatedTarget }: PointerEvent) => {
    if (current && !(relatedTarget instanceof Node && current.contains(relatedTarget))) hide();
  };

  document.addEventListener('pointerover', onOver, true);
  document.addEventListener('pointerout', onOut, true);
  document.addEventListener('pointerdown', hide, true);
  window.addEventListener('scroll', hide, true);
  window.addEventListener('blur', hide);
  return () => {
    hide();
    document.removeEventListener('pointerover', onOver, true);
    document.removeEventListener('pointerout', onOut, true);
    document.removeEventListener('pointerdown', hide, true);
    window.removeEventListener('scroll', hide, true);
    window.removeEventListener('blur', hide);
  };
}

const isCut = (element: Element): boolean =>
  element.hasAttribute('data-cortable') && element.scrollWidth > element.clientWidth + 1;

/** Without its title the element shows no tooltip of the browser's. */
function parkTitle(element: Element) {
  const title = element.getAttribute('title');
  if (!title) return;
  element.setAttribute(PARKED, title);
  element.removeAttribute('title');
}

function giveTitleBack(element: Element) {
  const title = element.getAttribute(PARKED);
  element.removeAttribute(PARKED);
  // Meanwhile the screen may have given it a newer one.
  if (title && !element.hasAttribute('title')) element.setAttribute('title', title);
}
