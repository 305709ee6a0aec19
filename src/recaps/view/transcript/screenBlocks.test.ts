import { expect, test } from 'vitest';
import { screenBlocks, secondsOf } from './screenBlocks';

test('a description is read by its moments', () => {
  const description = '\n[05:40] Planilla\nde costos\n\n\n[5:40] no\n\n[120:07]x\n\nsuelto ';
  expect(screenBlocks(description)).toEqual([
    { time: '05:40', text: 'Planilla\nde costos' },
    { time: null, text: '[5:40] no' },
    { time: '120:07', text: 'x' },
    { time: null, text: 'suelto' },
  ]);
  expect(['05:40', '120:07', 'x'].map(secondsOf)).toEqual([340, 7207, 0]);
});
