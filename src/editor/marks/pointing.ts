import type { KeyboardEvent, MouseEvent } from 'react';
import { type MarcaSenalada, sendWindowEvent } from '../../backend/windowEvents';

type Marca = Omit<MarcaSenalada, 'el' | 'inmediato'>;

/** Whoever shows the card of a mark is told; at once when the mark was pressed. */
export const pointAtMark = (el: Element, marca: Marca, inmediato = false) =>
  sendWindowEvent('qv:marca-pasar', { ...marca, el, ...(inmediato && { inmediato }) });

export const leaveMark = (el: Element) => sendWindowEvent('qv:marca-salir', { el });

/** For a mark that is drawn outside an editor. */
export const marcaHoverProps = (marca: Marca) => {
  const press = (event: MouseEvent | KeyboardEvent) => {
    event.stopPropagation();
    pointAtMark(event.currentTarget, marca, true);
  };
  return {
    role: 'button',
    tabIndex: 0,
    onMouseEnter: ({ currentTarget }: MouseEvent) => pointAtMark(currentTarget, marca),
    onMouseLeave: ({ currentTarget }: MouseEvent) => leaveMark(currentTarget),
    onClick: press,
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Enter' && event.key !== ' ') return;
      event.preventDefault();
      press(event);
    },
  };
};
