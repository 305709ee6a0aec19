// @vitest-environment jsdom
import { act } from 'react';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { expect, test, vi } from 'vitest';
import { click, enter, fire, press, render, until } from '../../ui/testing';
import { BackButton, Breadcrumbs, EditableTitleBar, useTitleEditing } from '.';

const one = (container: Element, selector: string) =>
  container.querySelector(selector) as HTMLElement;

test('Back leaves to where the application was, or else to the given place', async () => {
  const alternativa = vi.fn();
  const router = createMemoryRouter([
    { path: '*', element: <BackButton alternativa={alternativa} /> },
  ]);
  const { container } = render(<RouterProvider router={router} />);
  click(one(container, 'button'));
  expect(alternativa).toHaveBeenCalledOnce();

  await act(() => router.navigate('/other'));
  click(one(container, 'button'));
  await until(() => expect(router.state.location.pathname).toBe('/'));
  expect(alternativa).toHaveBeenCalledOnce();
});

test('a trail leads to each document on it, and is not there without anything in it', () => {
  const onNavigate = vi.fn();
  const ancestors = [
    { id: 1, name: 'Uno' },
    { id: 2, name: 'Dos' },
  ];
  const { container, show } = render(
    <Breadcrumbs
      onNavigate={onNavigate}
      ancestors={ancestors}
      raiz={{ name: 'Docs' }}
      actual="Tres"
    />,
  );
  expect(container.textContent).toBe('Docs›Uno›Dos›Tres');
  const buttons = [...container.querySelectorAll('button')];
  for (const button of buttons) click(button);
  expect(onNavigate.mock.calls).toEqual([[1], [2]]);

  show(<Breadcrumbs onNavigate={onNavigate} trailing="+" />);
  expect(container.textContent).toBe('+');
  show(<Breadcrumbs onNavigate={onNavigate} />);
  expect(container.textContent).toBe('');
});

const Bar = ({ name = 'Plan', rename }: { name?: string; rename: (name: string) => unknown }) => (
  <EditableTitleBar title={name} {...useTitleEditing(name, rename)} />
);

test('a name is saved once on Enter, kept on Escape, and what was refused can be typed on', async () => {
  const rename = vi.fn(async (_: string) => {});
  const { container } = render(<Bar rename={rename} />);
  const type = (text: string) => {
    if (!one(container, 'input')) click(one(container, 'h1 button'));
    const field = one(container, 'input') as HTMLInputElement;
    enter(field, text);
    return field;
  };

  press(type('Otro'), 'Escape');
  press(type('  '), 'Enter');
  expect(rename).not.toHaveBeenCalled();

  const field = type(' Otro ');
  press(field, 'Enter');
  fire(field, new FocusEvent('focusout', { bubbles: true }));
  await until(() => expect(one(container, 'input')).toBeNull());
  expect(rename.mock.calls).toEqual([['Otro']]);

  vi.spyOn(console, 'error').mockImplementation(() => {});
  rename.mockRejectedValueOnce(new Error('403'));
  press(type('Nuevo'), 'Enter');
  await until(() => expect(one(container, '[data-state="error"]')).toBeTruthy());
  expect((one(container, 'input') as HTMLInputElement).value).toBe('Nuevo');
});

test('of several names that somebody gives while the first is still being saved, the last one stays', async () => {
  const answers: (() => void)[] = [];
  const rename = vi.fn((_: string) => new Promise<void>((resolve) => answers.push(resolve)));
  const { container } = render(<Bar rename={rename} />);
  click(one(container, 'h1 button'));
  for (const name of ['Uno', 'Dos', 'Plan']) {
    const field = one(container, 'input') as HTMLInputElement;
    enter(field, name);
    press(field, 'Enter');
  }
  for (const times of [1, 2]) {
    await until(() => expect(rename).toHaveBeenCalledTimes(times));
    answers[times - 1]?.();
  }
  await until(() => expect(one(container, 'input')).toBeNull());
  expect(rename.mock.calls).toEqual([['Uno'], ['Plan']]);
});

test('a title that nobody typed in leaves the one that a colleague gave meanwhile', () => {
  const rename = vi.fn();
  const { container, show } = render(<Bar rename={rename} />);
  click(one(container, 'h1 button'));
  show(<Bar name="Plan de Beto" rename={rename} />);
  press(one(container, 'input'), 'Enter');
  expect(rename).not.toHaveBeenCalled();
  expect(container.textContent).toBe('Plan de Beto');
});
