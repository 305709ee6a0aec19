// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { updateUserProfile } from '../../backend/calls/workspaces';
import { AuthContext } from '../../backend/session/AuthContext';
import type { AuthContextValue } from '../../backend/session/types';
import { click, enter, pointer, render } from '../testing';
import { ThemeProvider } from '../theme';
import { AppearanceSettings } from './AppearanceSettings';

vi.mock('../../backend/calls/workspaces', () => ({
  updateUserProfile: vi.fn(() => Promise.reject(new Error('refused'))),
}));

beforeEach(() => {
  localStorage.clear();
  localStorage.setItem('workspace_theme_mode', 'dark');
  vi.mocked(updateUserProfile).mockClear();
});

function show(save: boolean) {
  const { container } = render(
    <ThemeProvider>
      <AuthContext value={{ token: 'token' } as AuthContextValue}>
        <AppearanceSettings guardarEnServidor={save} />
      </AuthContext>
    </ThemeProvider>,
  );
  const button = (name: string) =>
    [...container.querySelectorAll('button')].find((each) => each.textContent === name);
  return { container, button, choose: (name: string) => click(button(name) as Element) };
}

test('a new dark variant is saved in the profile, and stays when that fails', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { choose, button } = show(true);
  choose('Blue');
  expect(updateUserProfile).not.toHaveBeenCalled();
  choose('Black');
  expect(updateUserProfile).toHaveBeenCalledWith({ dark_theme_variant: 'black' }, 'token');
  await vi.waitFor(() => expect(log).toHaveBeenCalledOnce());
  expect(button('Black')?.getAttribute('aria-pressed')).toBe('true');
});

test('a rehearsal changes this device alone; a light interface has no variants', () => {
  const { choose, button } = show(false);
  choose('Gray');
  expect(updateUserProfile).not.toHaveBeenCalled();
  expect(localStorage.getItem('workspace_dark_variant')).toBe('dark-gray');
  choose('Light');
  expect(button('Gray')).toBeUndefined();
});

test('a new size counts once the slider is let go, or at each press of a key', () => {
  const { container } = show(false);
  const slider = container.querySelector('input[type=range]') as HTMLInputElement;
  const size = () => localStorage.getItem('workspace_ui_zoom');
  const before = size();
  pointer(slider, 'down');
  enter(slider, '3');
  enter(slider, '4');
  expect(size()).toBe(before);
  pointer(slider, 'up');
  expect(size()).toBe('1.2');
  enter(slider, '2');
  expect(size()).toBe('1');
});
