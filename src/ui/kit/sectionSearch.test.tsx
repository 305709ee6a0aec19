// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest';
import { render } from '../testing';
import { buscarEnSeccion, type SeccionConBusqueda, useSectionSearch } from './sectionSearch';

afterEach(() => {
  vi.useRealTimers();
});

const searched: string[] = [];
function Section({ name }: { name: SeccionConBusqueda | null }) {
  useSectionSearch(name, (text) => searched.push(`${name} ${text}`));
  return null;
}

test('a search waits for its section, the newest alone, and not for ever', () => {
  vi.useFakeTimers();
  render(<Section name="recaps" />);
  buscarEnSeccion('recaps', 'ahora');
  buscarEnSeccion('docs', 'vieja');
  buscarEnSeccion('tasks', 'luego');
  render(<Section name="docs" />);
  render(<Section name={null} />);
  const { unmount } = render(<Section name="tasks" />);
  expect(searched).toEqual(['recaps ahora', 'tasks luego']);

  unmount();
  buscarEnSeccion('tasks', 'tarde');
  vi.advanceTimersByTime(60_000);
  render(<Section name="tasks" />);
  expect(searched).toHaveLength(2);
});
