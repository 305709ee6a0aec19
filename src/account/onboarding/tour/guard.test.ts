// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { isLetThrough } from './guard';
import { PASOS, type Paso } from './pasos';

document.body.innerHTML = `
  <div id="root">
    <nav><button id="tab"></button></nav>
    <div data-tour="daily-today"><p id="note"></p><b data-tour="close-day"><i id="close"></i></b></div>
  </div>
  <button id="menu"></button>`;

const passes = (step: string, id: string) =>
  isLetThrough(document.getElementById(id), PASOS.find((paso) => paso.id === step) as Paso);

it.each([
  ['daily', 'note', true],
  ['daily', 'close', false],
  ['daily', 'tab', false],
  ['daily', 'menu', true],
  ['closeday', 'close', false],
  ['closeday', 'menu', true],
])('in the step "%s" a press on %s has its effect: %s', (step, id, expected) => {
  expect(passes(step, id)).toBe(expected);
});
