// @vitest-environment jsdom
import { act, StrictMode } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { messagingLinkVerify } from '../../backend/calls/workspaces';
import { publicarVinculo } from '../../backend/messagingLink';
import { CanalesDeChat } from '../../settings/messaging/CanalesDeChat';
import { click, press, render } from '../../ui/testing';
import { LIGHT_PALETTE } from '../../ui/theme';
import { useDialogos } from './useDialogos';
import { useVinculoDeChat } from './useVinculoDeChat';

const channel = { configured: true, linked: false, account: '', readAll: false };
vi.mock('../../backend/calls/workspaces', () => ({
  messagingCode: async () => ({ account: '@ana' }),
  messagingLinkStatus: async () => ({ whatsapp: channel, telegram: channel }),
  messagingLinkVerify: vi.fn(async () => ({ whatsapp: channel, telegram: channel })),
}));
beforeEach(() => vi.mocked(messagingLinkVerify).mockClear());

function Screen() {
  const dialogos = useDialogos();
  useVinculoDeChat(dialogos);
  const { cuenta } = dialogos.abiertos;
  if (cuenta?.tab !== 'messaging') return null;
  return (
    <CanalesDeChat
      key={cuenta.autoVincular?.codigo}
      themeToUse={LIGHT_PALETTE}
      token="t"
      workspaces={[]}
      defaultWorkspaceId="w"
      autoVincular={cuenta.autoVincular}
    />
  );
}

async function open(address: string) {
  history.replaceState(null, '', address);
  const { container } = render(
    <StrictMode>
      <Screen />
    </StrictMode>,
  );
  await act(async () => {});
  return {
    codes: () => [...container.querySelectorAll('input')].map(({ value }) => value),
    container,
  };
}

/** Says that the chat is theirs, once it has been named. */
async function confirm() {
  const dialog = document.querySelector('[role=dialog]');
  expect(dialog?.textContent).toContain('@ana');
  expect(messagingLinkVerify).not.toHaveBeenCalled();
  const yes = [...(dialog?.querySelectorAll('button') ?? [])].at(-1);
  await act(async () => yes && click(yes));
}

it('a link fills in its code and leaves the address; only the person sends it', async () => {
  const { codes, container } = await open('/workspace?doc=7&vincular=Telegram&codigo=ab-cd%2023');
  expect(window.location.search).toBe('?doc=7');
  expect(codes()).toEqual(['', 'ABCD23']);
  expect(messagingLinkVerify).not.toHaveBeenCalled();

  const [, verify] = [...container.querySelectorAll('button')];
  await act(async () => verify && click(verify));
  await confirm();
  expect(messagingLinkVerify).toHaveBeenCalledExactlyOnceWith('telegram', 'ABCD23', 'w', 't');
});

it.each(['vincular=telegram&codigo=ABC12', 'vincular=sms&codigo=ABCD23'])(
  'opens nothing for %s',
  async (query) => {
    const { codes } = await open(`/workspace?${query}`);
    expect(codes()).toEqual([]);
  },
);

it('a link that comes later opens the settings too, and is not left pending', async () => {
  const { codes, container } = await open('/workspace');
  await act(async () => void publicarVinculo({ canal: 'whatsapp', codigo: 'WXYZ99' }));
  expect(codes()).toEqual(['WXYZ99', '']);
  expect(messagingLinkVerify).not.toHaveBeenCalled();
  const [field] = container.querySelectorAll('input');
  await act(async () => field && press(field, 'Enter'));
  await confirm();
  expect(messagingLinkVerify).toHaveBeenCalledOnce();
  expect((await open('/workspace')).codes()).toEqual([]);
});
