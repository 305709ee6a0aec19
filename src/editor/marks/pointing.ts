import type { KeyboardEvent, MouseEvent } from 'react';
import { type MarcaSenalada, sendWindowEvent } from '../../backend/windowEvents';
import { movedOff, movedOnto } from '../../ui/movedOnto';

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
    onMouseMove: (event: MouseEvent) => movedOnto(event) && pointAtMark(event.currentTarget, marca),
    onMouseLeave(event: MouseEvent) {
      movedOff(event);
      leaveMark(event.currentTarget);
    },
    onClick: press,
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Enter' && event.key !== ' ') return;
      event.preventDefault();
      press(event);
    },
  };
};
