import { expect, it } from 'vitest';
import { saidOnce } from './loops';

const thanks = 'Gracias por ver el video.';

it.each([
  [`Mañana lo mando. ${`${thanks} `.repeat(40)}Gracias por`, `Mañana lo mando. ${thanks}`],
  [`${'la '.repeat(60)}casa`, 'la casa'],
  ['No, no, no, no, no, eso no es así.', null],
  ['Es el 11 0 0 0 0 0 0 2.', null],
  [`${thanks} ${thanks} Nos vemos.`, null],
])('hears "%s" as a person would have said it', (text, said) => {
  expect(saidOnce(text)).toBe(said ?? text);
});
