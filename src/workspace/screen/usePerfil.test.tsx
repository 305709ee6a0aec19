// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { setRecordingActive } from '../../platform/recordingGuard';
import { render } from '../../ui/testing';
import { usePerfil } from './usePerfil';

const { updateUser, cambiarIdioma } = vi.hoisted(() => ({
  updateUser: vi.fn(),
  cambiarIdioma: vi.fn(),
}));
vi.mock('../../backend/session', () => ({ useAuth: () => ({ token: 't', updateUser }) }));
vi.mock('../../backend/calls/workspaces', () => ({
  getUserProfile: async () => ({ first_name: 'Ana', last_name: null, language: 'en' }),
}));
vi.mock('../../i18n', () => ({ cambiarIdioma }));

function Host() {
  usePerfil();
  return null;
}

it('another language waits for the end of a recording, because it loads the page anew', async () => {
  setRecordingActive(true);
  render(<Host />);
  await act(async () => {});
  expect(updateUser).toHaveBeenCalledWith({ first_name: 'Ana', language: 'en' });
  expect(cambiarIdioma).not.toHaveBeenCalled();
  setRecordingActive(false);
  expect(cambiarIdioma).toHaveBeenCalledExactlyOnceWith('en');
});
