// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { click, render } from '../../ui/testing';
import { GoogleButton } from './ProviderButtons';

const session = vi.hoisted(() => ({ loginWithOAuth: vi.fn(() => new Promise(() => {})) }));
vi.mock('../../backend/session', () => ({ useAuth: () => session }));

it('starts one sign-in, however often it is pressed', () => {
  const { container } = render(
    <GoogleButton busy={false} before={() => true} onResult={() => {}} destino={null} />,
  );
  const button = container.querySelector('button') as HTMLButtonElement;
  click(button);
  click(button);
  expect(session.loginWithOAuth).toHaveBeenCalledOnce();
});
