import { markerSpan } from '../lineMarkers';
import { claveSinAcentos } from '../names';
import { aplanarBloques, type Bloque, objectsIn, parsearBloques } from '../richContent';
import { textoDeInline } from './noteText';

/**
 * A stored note in which a line is ticked off, or open again: its box, and the line through its words. Lines with the
 * same words are one task, and all of them change. Null where there is nothing of that to change.
 */
export function conRenglonMarcado(content: string, line: string, isDone: boolean): string | null {
  const blocks = parsearBloques(content);
  const key = claveSinAcentos(line);
  const changed = aplanarBloques(blocks ?? [])
    .filter(({ block }) => keyOf(block) === key)
    .filter(({ block }) => mark(block, isDone));
  return changed.length > 0 ? JSON.stringify(blocks) : null;
}

function keyOf({ content }: Bloque): string {
  const text = textoDeInline(content);
  return claveSinAcentos(text.slice(markerSpan(text).hasta));
}

function mark(block: Bloque, isDone: boolean): boolean {
  const hasBox = block.type === 'checkListItem' && (block.props?.checked === true) !== isDone;
  if (hasBox) block.props = { ...block.props, checked: isDone };
  const struck = isDone
    ? []
    : objectsIn<{ styles?: { strike?: boolean } }>(block.content).filter(
        ({ styles }) => styles?.strike,
      );
  for (const { styles } of struck) delete styles?.strike;
  return hasBox || struck.length > 0;
}
