import type { ReactNode, SyntheticEvent } from 'react';
import { createPortal } from 'react-dom';
import { RowName } from './rowName';
import { usePaletteScope } from './theme';

/**
 * Draws at the end of the page's body, outside the layout of what opened it. React would also send
 * the events of the layer to the parts that opened it, where a click in a dialog would open the row
 * behind it; here they end at the layer.
 */
export function Portal({ children }: { children: ReactNode }) {
  const scope = usePaletteScope();
  return createPortal(
    <div style={{ display: 'contents' }} {...scope} {...ENDS_HERE}>
      {/* What a row opens is no part of it. */}
      <RowName value="">{children}</RowName>
    </div>,
    document.body,
  );
}

/** Ends the event for React alone: listeners of the page, such as shortcuts, still hear it. */
function endHere(event: SyntheticEvent) {
  event.isPropagationStopped = () => true;
}

const ENDS_HERE = Object.fromEntries(
  [
    ...['Click', 'AuxClick', 'DoubleClick', 'ContextMenu'],
    ...['MouseDown', 'MouseMove', 'MouseUp', 'MouseOver', 'MouseOut', 'Wheel'],
    ...['PointerDown', 'PointerMove', 'PointerUp', 'PointerCancel', 'PointerOver', 'PointerOut'],
    ...['TouchStart', 'TouchMove', 'TouchEnd', 'TouchCancel'],
    ...['DragStart', 'Drag', 'DragEnter', 'DragOver', 'DragLeave', 'Drop', 'DragEnd'],
    ...['KeyDown', 'KeyUp', 'Focus', 'Blur', 'BeforeInput', 'Input', 'Change', 'Submit', 'Reset'],
    ...['Copy', 'Cut', 'Paste'],
  ].map((name) => [`on${name}`, endHere]),
);
