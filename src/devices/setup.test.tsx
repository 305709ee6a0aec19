// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { deviceApi } from '../backend/calls/devices';
import { traducir } from '../i18n';
import { click, enter, render, until } from '../ui/testing';
import { followScanList, sendCredentials } from './bluetooth';
import { DeviceSetupWizard } from './DeviceSetupWizard';

vi.mock('./bluetooth', () => ({
  chooseDevice: async () => ({ id: 'web', name: 'Parlante' }),
  openChannel: async () => ({ scanList: {}, status: {} }),
  followScanList: vi.fn((_, hear) => {
    // Heard at once, so the network is in the list before the WiFi step is drawn.
    hear('Casa:-40');
    return () => {};
  }),
  sendCredentials: vi.fn(),
}));

test('a device that says nothing leaves what was typed, and is registered once it answers', async () => {
  const create = vi.spyOn(deviceApi, 'createDevice').mockResolvedValue({} as never);
  // The answers are used up in order: the first try meets silence, the second a connection.
  vi.mocked(sendCredentials).mockResolvedValueOnce({ kind: 'silent' });
  vi.mocked(sendCredentials).mockResolvedValueOnce({ kind: 'connected', deviceId: 'AA:B1' });
  render(<DeviceSetupWizard onClose={() => {}} onSuccess={() => {}} />);
  const press = (label: string) =>
    until(() => {
      const buttons = [...document.querySelectorAll('button')];
      const button = buttons.find(
        (each) => each.textContent?.includes(traducir(label)) && !each.disabled,
      );
      // Throwing tells until that the button isn't there or is still disabled.
      if (!button) throw new Error(`No ${label}`);
      click(button);
    });
  const type = (placeholder: string, text: string) => {
    const fields = [...document.querySelectorAll('input')];
    const field = fields.find((each) => each.placeholder === traducir(placeholder));
    if (field) enter(field, text);
  };
  await press('Escanear');
  await press('Parlante');
  await press('Casa');
  expect(followScanList).toHaveBeenCalled();
  type('Ej: Velmiro Mini', 'Sala');
  type('Tu contraseña WiFi', 'secreta');
  await press('Continuar');
  // The silent answer puts a message starting with "Timeout" on the WiFi step.
  await until(() => expect(document.querySelector('[role=alert]')?.textContent).toMatch(/^Time/));
  await press('Continuar');
  // The id that the device reported is registered, not "web", the one the browser gave.
  await until(() => expect(create).toHaveBeenCalledWith('AA:B1', 'Sala', 'Casa'));
  // Drops the status characteristic and compares the rest. Nothing was typed between the tries, so
  // equal pairs show that the fields kept their text.
  expect(vi.mocked(sendCredentials).mock.calls.map(([, ...given]) => given)).toEqual([
    ['Casa', 'secreta'],
    ['Casa', 'secreta'],
  ]);
});
