// @vitest-environment jsdom
import { useState } from 'react';
import { expect, it } from 'vitest';
import { click, render } from '../../../ui/testing';
import { AvisosDelWorkspace } from './AvisosDelWorkspace';
import { type AvisoDeWorkspace, claveDeAviso } from './aviso';

/**
 * Between them these take each path of claveDeAviso: an id that wins over the message, two equal
 * messages without an id, a text in place of a message, and a bare string.
 */
const WARNINGS: AvisoDeWorkspace[] = [
  { id: '1', message: 'one' },
  { message: 'two' },
  { message: 'two' },
  { text: 'three' },
  'four',
];

function Screen() {
  const [dismissed, setDismissed] = useState<ReadonlySet<string>>(new Set());
  // A strip goes away only because this filter drops it; the component just reports the key.
  const active = WARNINGS.filter((warning) => !dismissed.has(claveDeAviso(warning)));
  return <AvisosDelWorkspace activeWarnings={active} setDismissedWarnings={setDismissed} />;
}

it('dismisses a warning alone, or with those that say the same', () => {
  const { container } = render(<Screen />);
  const shown = () => [...container.querySelectorAll('span')].map((text) => text.textContent);
  const dismiss = (index: number) => {
    const button = container.querySelectorAll('button')[index];
    if (button) click(button);
  };
  expect(shown()).toEqual(['one', 'two', 'two', 'three', 'four']);
  // Index 1 is the first 'two'. Its key is its message, which the second one shares, so both go
  // and 'three' moves up to index 1.
  dismiss(1);
  expect(shown()).toEqual(['one', 'three', 'four']);
  dismiss(1);
  expect(shown()).toEqual(['one', 'four']);
  dismiss(1);
  expect(shown()).toEqual(['one']);
});
