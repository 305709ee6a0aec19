// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { setRecordingActive } from '../../platform/recordingGuard';
import { render } from '../../ui/testing';
import { ThemeProvider, useTheme } from '../../ui/theme';
import { usePerfil } from './usePerfil';

const { updateUser, cambiarIdioma } = vi.hoisted(() => ({
  updateUser: vi.fn(),
  cambiarIdioma: vi.fn(),
}));
vi.mock('../../backend/session', () => ({ useAuth: () => ({ token: 't', updateUser }) }));
vi.mock('../../backend/calls/workspaces', () => ({
  getUserProfile: async () => ({
    first_name: 'Ana',
    last_name: null,
    language: 'en',
    dark_theme_variant: 'black',
  }),
}));
vi.mock('../../i18n', () => ({ cambiarIdioma, traducir: String }));

function Host() {
  usePerfil();
  return useTheme().darkVariant;
}

async function open() {
  const { container } = render(
    <ThemeProvider>
      <Host />
    </ThemeProvider>,
  );
  await act(async () => {});
  return container;
}

it('another language waits for the end of a recording, because it loads the page anew', async () => {
  setRecordingActive(true);
  await open();
  expect(updateUser).toHaveBeenCalledWith({ first_name: 'Ana', language: 'en' });
  expect(cambiarIdioma).not.toHaveBeenCalled();
  setRecordingActive(false);
  expect(cambiarIdioma).toHaveBeenCalledExactlyOnceWith('en', expect.anything());
});

it('the dark colours that were chosen on another device are taken over', async () => {
  expect((await open()).textContent).toBe('black');
});
