import { type PointerEvent, useEffect, useEffectEvent, useRef } from 'react';
import { traducir } from '../../i18n';
import { useBoard } from '../board/context';
import type { AppState, ExcalidrawElement } from '../scene/types';
import styles from './hints.module.css';
import { isLinear, isText } from './selection';
import { setHidden } from './setHidden';

const OUTWARD = 9;
const SIDES = [
  [0.5, 0],
  [1, 0.5],
  [0.5, 1],
  [0, 0.5],
] as const;

type Point = { x: number; y: number };

const hide = (dots: HTMLElement | null) => dots?.toggleAttribute('hidden', true);

/** Dots around the shape under the pointer, from which a connector can be drawn. */
export function ConnectionHandles({ isOff }: { isOff: boolean }) {
  const { api, container, toScene, toContainer } = useBoard();
  const dots = useRef<HTMLDivElement>(null);

  const show = (shape: ExcalidrawElement | null) => {
    if (!dots.current) return;
    setHidden(dots.current, !shape);
    if (!shape) return;
    for (const [index, dot] of [...dots.current.children].entries()) {
      const [across, down] = SIDES[index] ?? [0, 0];
      const { x, y } = toContainer(
        shape.x + Math.abs(shape.width) * across,
        shape.y + Math.abs(shape.height) * down,
      );
      const [left, top] = [x + (across * 2 - 1) * OUTWARD, y + (down * 2 - 1) * OUTWARD];
      (dot as HTMLElement).style.transform = `translate(${left}px, ${top}px)`;
    }
  };
  const follow = useEffectEvent(({ clientX, clientY, buttons, target }: MouseEvent) => {
    if (dots.current?.contains(target as Node)) return;
    const state = api.getAppState();
    const isBusy = isOff || buttons !== 0 || isChanging(state);
    show(isBusy ? null : nearestShape(api.getSceneElements(), toScene(clientX, clientY), state));
  });
  useEffect(() => {
    const leave = () => hide(dots.current);
    container.addEventListener('pointermove', follow);
    container.addEventListener('pointerleave', leave);
    // The shape moves away from under them.
    const stop = api.onScrollChange(leave);
    return () => {
      container.removeEventListener('pointermove', follow);
      container.removeEventListener('pointerleave', leave);
      stop();
    };
  }, [api, container]);

  /** The component draws on from the same press. */
  const begin = (event: PointerEvent) => {
    event.preventDefault();
    event.stopPropagation();
    const { pointerId, pointerType, clientX, clientY } = event;
    api.setActiveTool({ type: 'arrow' });
    show(null);
    requestAnimationFrame(() =>
      container.querySelector('canvas.interactive')?.dispatchEvent(
        new window.PointerEvent('pointerdown', {
          pointerId,
          pointerType: pointerType || 'mouse',
          clientX,
          clientY,
          bubbles: true,
          isPrimary: true,
          button: 0,
          buttons: 1,
        }),
      ),
    );
  };
  return (
    <div ref={dots} className={styles.dots} hidden>
      {SIDES.map((side) => (
        <span
          key={side.join()}
          title={traducir('Arrastrá para conectar')}
          aria-hidden="true"
          onPointerDown={begin}
        />
      ))}
    </div>
  );
}

const isChanging = ({ isResizing, newElement, selectedElementsAreBeingDragged }: AppState) =>
  isResizing || newElement !== null || selectedElementsAreBeingDragged;

const REACH: Partial<Record<string, number>> = { arrow: 90, line: 90, selection: 26 };

export function nearestShape(
  elements: readonly ExcalidrawElement[],
  pointer: Point,
  { activeTool, zoom }: Pick<AppState, 'activeTool' | 'zoom'>,
): ExcalidrawElement | null {
  let reach = (REACH[activeTool.type] ?? 0) / zoom.value;
  let nearest: ExcalidrawElement | null = null;
  for (const element of elements) {
    const { type } = element;
    if (isText(element) || isLinear(element) || type === 'freedraw' || type === 'image') continue;
    const distance = distanceTo(element, pointer);
    if (distance >= reach) continue;
    reach = distance;
    nearest = element;
  }
  return nearest;
}

function distanceTo({ x, y, ...size }: ExcalidrawElement, pointer: Point): number {
  const [halfWidth, halfHeight] = [Math.abs(size.width) / 2, Math.abs(size.height) / 2];
  return Math.hypot(
    Math.max(0, Math.abs(pointer.x - x - halfWidth) - halfWidth),
    Math.max(0, Math.abs(pointer.y - y - halfHeight) - halfHeight),
  );
}
