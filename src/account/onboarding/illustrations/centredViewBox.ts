/** Where a symbol is drawn from when nothing is known of it. */
export const WHOLE = '0 0 24 24';

const MARGIN = 0.1;

/**
 * The view box that is centred on the first part of a path, which later parts widen only to the right
 * and downwards. The path has absolute pairs of coordinates alone.
 */
export function centredViewBox(path: string): string {
  const [first] = path.split(/(?=M)/).filter((part) => part.trim());
  if (!first) return WHOLE;
  const [outline, all] = [boxOf(first), boxOf(path)];
  const x = (outline.left + outline.right) / 2;
  const y = (outline.top + outline.bottom) / 2;
  const half = Math.max(x - outline.left, y - outline.top, all.right - x, all.bottom - y) + MARGIN;
  return [x - half, y - half, 2 * half, 2 * half].join(' ');
}

function boxOf(path: string) {
  const numbers = Array.from(path.matchAll(/-?\d+(?:\.\d+)?/g), ([text]) => Number(text));
  const xs = numbers.filter((_, index) => index % 2 === 0);
  const ys = numbers.filter((_, index) => index % 2 === 1);
  return {
    left: Math.min(...xs),
    right: Math.max(...xs),
    top: Math.min(...ys),
    bottom: Math.max(...ys),
  };
}
