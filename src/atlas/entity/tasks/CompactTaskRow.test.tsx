// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { fire, press, render } from '../../../ui/testing';
import { CompactTaskRow } from './CompactTaskRow';

const row = (container: Element) => container.querySelector('article') as HTMLElement;

const rightClick = (target: Element) =>
  fire(target, new MouseEvent('contextmenu', { bubbles: true, cancelable: true }));

test('only the row itself opens the task, and its menu waits until the server has it', () => {
  const [onAbrir, renderMenu] = [vi.fn(), vi.fn(() => null)];
  const { container, show } = render(
    <CompactTaskRow
      titulo="Publicar"
      onAbrir={onAbrir}
      renderMenu={renderMenu}
      onHecha={vi.fn()}
    />,
  );
  press(container.querySelector('button') as HTMLElement, 'Enter');
  expect(onAbrir).not.toHaveBeenCalled();
  press(row(container), 'Enter');
  expect(onAbrir).toHaveBeenCalledOnce();
  rightClick(row(container));
  expect(renderMenu).toHaveBeenCalled();

  renderMenu.mockClear();
  show(<CompactTaskRow titulo="Publicar" naciendo renderMenu={renderMenu} />);
  rightClick(row(container));
  expect(renderMenu).not.toHaveBeenCalled();
});

test('in one line a task has no chips, and its recap stands beside it otherwise', () => {
  const recap = { nombre: 'Semanal', onClick: vi.fn() };
  const { container, show } = render(<CompactTaskRow titulo="Publicar" recap={recap} />);
  expect(container.textContent).toContain('Semanal');
  show(<CompactTaskRow titulo="Publicar" recap={recap} densa derecha="3 d" />);
  expect(container.textContent).toBe('Publicar3 d');
});
