// @vitest-environment jsdom
import type {
  ExcalidrawElement,
  ExcalidrawTextElement,
} from '@excalidraw/excalidraw/element/types';
import { expect, it, vi } from 'vitest';
import { fitText, wrapLine } from './fitText';

// In 'abcdefgh ij' the rest 'fgh' can't take 'ij', as that would make 6 letters of 5. The empty
// line still gives one line.
it.each([
  ['Una idea por nota', 9, ['Una idea', 'por nota']],
  ['abcdefgh ij', 5, ['abcde', 'fgh', 'ij']],
  ['abcdefg hi', 5, ['abcde', 'fg hi']],
  ['', 5, ['']],
  ['a  b', 9, ['a  b']],
])('wraps %j at %i letters', (line, width, lines) => {
  expect(wrapLine(line, width, ({ length }) => length)).toEqual(lines);
});

it('keeps the words on a steep connector in one line, and in their place', () => {
  // Without a context a letter counts as 0.6 of the font size: 5 × 10 × 0.6 = 30.
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null);
  const text = { text: 'sigue', x: 90, y: 50, width: 20, height: 20, fontSize: 10, fontFamily: 6 };
  const connector = { type: 'arrow', x: 100, y: 0, width: 0, height: 120 };
  // The centre stays at 100, 60 while the box goes from 20 by 20 to 30 by 13.
  expect(fitText(text as ExcalidrawTextElement, connector as ExcalidrawElement)).toEqual({
    text: 'sigue',
    width: 30,
    height: 13,
    x: 85,
    y: 53.5,
  });
});
