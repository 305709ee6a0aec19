import type { ReactNode } from 'react';
import type { Point } from './pointerDrag';

interface DropTargetProps {
  /** Of its edge, with six digits. */
  color: string;
  /** Something is dragged. */
  activa: boolean;
  /** That is over it. */
  encima: boolean;
  onEncima: (isOver: boolean) => void;
  /** Without it nothing can be dropped here. */
  onSoltar?: ((at: Point) => void) | undefined;
  children: ReactNode;
}

/** A part of a screen in which something can be dropped, as long as nothing in it has taken that. */
export function DropTarget(props: DropTargetProps) {
  const { color, activa, encima, onEncima, onSoltar, children } = props;
  if (!activa) return <section>{children}</section>;
  const edge = onSoltar && {
    outline: `1.5px dashed ${color}${encima ? '66' : '33'}`,
    outlineOffset: 6,
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: things are dragged here, and have menus that do the same.
    <section
      style={{ borderRadius: 14, transition: 'outline-color 120ms', ...edge }}
      onDragOver={(event) => {
        if (event.defaultPrevented || !onSoltar) return onEncima(false);
        event.preventDefault();
        event.dataTransfer.dropEffect = 'move';
        onEncima(true);
      }}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        if (!currentTarget.contains(relatedTarget as Node | null)) onEncima(false);
      }}
      onDrop={(event) => {
        if (event.defaultPrevented || !onSoltar) return;
        event.preventDefault();
        onSoltar({ x: event.clientX, y: event.clientY });
      }}
    >
      {children}
    </section>
  );
}
