// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { Modal } from '../../Modal';
import { goBackInTopmost } from '../../overlays';
import { click, enter, fire, press, render } from '../../testing';
import { ConfirmarAccionModal } from './ConfirmarAccionModal';
import { DialogoDeConfirmacion, type DialogoDeConfirmacionProps } from './DialogoDeConfirmacion';
import { MarcoDeModal } from './MarcoDeModal';
import { ModalConSecciones } from './ModalConSecciones';

const onCancel = vi.fn();
const onConfirm = vi.fn();
beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

const dialog = () => document.querySelector('[role=dialog]') as HTMLElement;
const backdrop = () => dialog().previousElementSibling as HTMLElement;
const button = (label: string) =>
  [...document.querySelectorAll('button')].find(
    ({ textContent }) => textContent === label,
  ) as HTMLButtonElement;
const confirmation = (props: Partial<DialogoDeConfirmacionProps> = {}) => (
  <DialogoDeConfirmacion
    isOpen
    title="Completar"
    onCancel={onCancel}
    onConfirm={onConfirm}
    {...props}
  />
);

test('lists five things and counts the rest', () => {
  render(confirmation({ items: ['1', '2', '3', '4', '5', '6', '7'] }));
  const lines = [...dialog().querySelectorAll('li')].map(({ textContent }) => textContent);
  expect(lines).toEqual(['1', '2', '3', '4', '5', 'and 2 more']);
});

test('while its step runs it can neither be closed nor confirmed again; a failure shows', async () => {
  let fail = (_: Error) => {};
  onConfirm.mockImplementation(() => new Promise((_, reject) => (fail = reject)));
  render(confirmation());
  click(button('Continue'));
  click(button('Continue'));
  press(document.body, 'Escape');
  click(backdrop());
  expect(onConfirm).toHaveBeenCalledOnce();
  expect(onCancel).not.toHaveBeenCalled();

  await act(async () => fail(new Error('Ya está cerrado.')));
  expect(dialog().querySelector('[role=alert]')?.textContent).toBe('Ya está cerrado.');
  press(document.body, 'Escape');
  click(backdrop());
  expect(onCancel).toHaveBeenCalledTimes(2);
});

test('what failed after the dialog closed is not said in its next opening', async () => {
  let fail = (_: Error) => {};
  onConfirm.mockImplementation(() => new Promise((_, reject) => (fail = reject)));
  const { show } = render(confirmation());
  click(button('Continue'));
  show(confirmation({ isOpen: false }));
  show(confirmation());
  await act(async () => fail(new Error('Tarde')));
  expect(dialog().querySelector('[role=alert]')).toBeNull();
  expect(button('Continue').disabled).toBe(false);
});

test('a phrase has to be typed before the action can be confirmed', () => {
  render(
    <ConfirmarAccionModal
      isOpen
      title="Eliminar workspace"
      confirmPhrase="Norte"
      onConfirm={onConfirm}
      onCancel={onCancel}
    />,
  );
  const field = dialog().querySelector('input') as HTMLInputElement;
  expect(document.activeElement).toBe(field);
  enter(field, 'Nort');
  fire(field.form as Element, new Event('submit', { bubbles: true, cancelable: true }));
  expect(button('Delete').disabled).toBe(true);
  expect(onConfirm).not.toHaveBeenCalled();
  enter(field, 'Norte');
  click(button('Delete'));
  expect(onConfirm).toHaveBeenCalledOnce();
});

test('a frame that is busy, or has no way to close, stays', () => {
  const { show } = render(
    <MarcoDeModal titulo="Mover" onCerrar={onCancel} pie={{ onConfirmar, cargando: true }} />,
  );
  press(document.body, 'Escape');
  click(backdrop());
  show(<MarcoDeModal titulo="Mover" />);
  press(document.body, 'Escape');
  expect(onCancel).not.toHaveBeenCalled();
  show(<MarcoDeModal titulo="Mover" onCerrar={onCancel} pie={{}} />);
  click(button('Close'));
  expect(onCancel).toHaveBeenCalledOnce();
});
const onConfirmar = () => {};

test('a slip beside a frame loses nothing that was written in it, and Escape asks first', () => {
  render(<MarcoDeModal titulo="Mover" sinGuardar onCerrar={onCancel} />);
  click(backdrop());
  press(document.body, 'Escape');
  expect(onCancel).not.toHaveBeenCalled();
  click(button('Discard it'));
  expect(onCancel).toHaveBeenCalledOnce();
});

test.each([
  // [closeDisabled, cargando, closed by Escape, closed by the backdrop]
  [false, false, true, true],
  [false, true, true, false],
  [true, false, false, false],
])('a dialog with sections (locked %s, loading %s)', (closeDisabled, cargando, byKey, byPress) => {
  render(
    <ModalConSecciones
      open
      title="Ajustes"
      items={[{ id: 'a', label: 'Perfil' }, null, { id: 'b', label: 'Voz' }]}
      active="b"
      onSelect={onConfirm}
      onClose={onCancel}
      closeDisabled={closeDisabled}
      cargando={cargando}
    />,
  );
  press(document.body, 'Escape');
  expect(onCancel).toHaveBeenCalledTimes(byKey ? 1 : 0);
  onCancel.mockClear();
  click(backdrop());
  expect(onCancel).toHaveBeenCalledTimes(byPress ? 1 : 0);
  expect(dialog().querySelector('[aria-current=page]')?.textContent).toBe('Voz');
});

test.each([
  [679, true],
  [680, false],
])('the sections of a window %i pixels wide', (width, isNarrow) => {
  vi.stubGlobal('innerWidth', width);
  render(
    <ModalConSecciones
      open
      title="Ajustes"
      items={[]}
      active=""
      onSelect={onConfirm}
      onClose={onCancel}
    />,
  );
  expect(dialog().querySelector('[data-narrow]') !== null).toBe(isNarrow);
  vi.unstubAllGlobals();
});

test('the keyboard stays in a dialog when the focused button is switched off or goes', async () => {
  const steps = (step: number, off = false) => (
    <MarcoDeModal titulo="Pasos">
      {step === 1 ? (
        <button type="button" disabled={off}>
          Seguir
        </button>
      ) : (
        <input data-foco="" />
      )}
    </MarcoDeModal>
  );
  const { show } = render(steps(1));
  button('Seguir').focus();
  const after = async (node: React.ReactNode) => {
    show(node);
    await act(async () => {});
    return document.activeElement;
  };
  expect(await after(steps(1, true))).toBe(dialog());
  expect(await after(steps(1))).toBe(button('Seguir'));
  expect(await after(steps(2))).toBe(dialog().querySelector('input'));
});

test('Escape leaves the field that somebody writes in, and closes only then', () => {
  render(
    <MarcoDeModal titulo="Nombre" onCerrar={onCancel}>
      <input data-foco="" />
      <input onKeyDown={(event) => event.key === 'Escape' && event.preventDefault()} />
    </MarcoDeModal>,
  );
  const [name, own] = dialog().querySelectorAll('input');
  if (!name || !own) throw new Error('no fields');
  press(name, 'Escape');
  expect(onCancel).toHaveBeenCalledOnce();

  enter(name, 'Nor');
  press(name, 'Escape');
  expect(document.activeElement).toBe(dialog());
  own.focus();
  enter(own, 'te');
  press(own, 'Escape');
  expect(document.activeElement).toBe(own);
  expect(onCancel).toHaveBeenCalledOnce();
  dialog().focus();
  press(dialog(), 'Escape');
  expect(onCancel).toHaveBeenCalledTimes(2);
});

test("a phone's Back belongs to no field, and asks before what was written is lost", () => {
  const frame = (isWritten: boolean) => (
    <MarcoDeModal titulo="Nombre" sinGuardar={isWritten} descartaConEscape onCerrar={onCancel}>
      <input />
    </MarcoDeModal>
  );
  const { show } = render(frame(true));
  const field = dialog().querySelector('input') as HTMLInputElement;
  field.focus();
  enter(field, 'Nor');
  act(() => void goBackInTopmost());
  expect(onCancel).not.toHaveBeenCalled();
  click(button('Go on writing'));
  show(frame(false));
  act(() => void goBackInTopmost());
  expect(onCancel).toHaveBeenCalledOnce();
});

test('a simple dialog leaves Escape to whoever opened it, and closes at a press beside it', () => {
  const onEscape = vi.fn();
  window.addEventListener('keydown', onEscape, { once: true });
  render(<Modal isOpen onClose={onCancel} />);
  press(document.body, 'Escape');
  expect(onEscape).toHaveBeenCalledOnce();
  expect(onCancel).not.toHaveBeenCalled();
  click(backdrop());
  expect(onCancel).toHaveBeenCalledOnce();
});
