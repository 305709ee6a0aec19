// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type ConfirmationWait, waitForConfirmation } from './confirmationWait';
import { PENDING_SIGNUP_TTL } from './pendingSignup';

const isConfirmed = vi.fn(async (_userId: string) => false);
const signIn = vi.fn(async (): Promise<(() => void) | null> => () => {});
const onChange = vi.fn();

let wait: ConfirmationWait;
let hearTab: (tipo: string) => void;

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  isConfirmed.mockResolvedValue(false);
  signIn.mockResolvedValue(() => {});
  class Channel {
    onmessage = (_: { data: unknown }) => {};
    constructor() {
      hearTab = (tipo) => this.onmessage({ data: { tipo, email: 'ana@mail.com' } });
    }
    close() {}
  }
  vi.stubGlobal('BroadcastChannel', Channel);
  const alta = {
    email: 'ana@mail.com',
    password: 'Secreta123',
    userId: 'u1',
    destino: null,
    desde: Date.now(),
  };
  wait = waitForConfirmation({ alta, courtesyMs: 1_500, isConfirmed, signIn, onChange });
});

afterEach(() => {
  wait.leave();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

it('asks every three seconds and signs in once, a moment after the confirmation', async () => {
  await pass(4_000);
  expect(isConfirmed).toHaveBeenCalledTimes(2);
  isConfirmed.mockResolvedValue(true);
  await pass(3_000);
  window.dispatchEvent(new Event('focus'));
  expect(signIn).not.toHaveBeenCalled();
  await pass(60_000);
  expect(signIn).toHaveBeenCalledTimes(1);
  expect(isConfirmed).toHaveBeenCalledTimes(3);
});

it('leaves the sign-in to another tab that is confirming, and asks at once when that fails', async () => {
  isConfirmed.mockResolvedValue(true);
  await pass(1_000);
  hearTab('confirmando');
  await pass(15_000);
  expect(signIn).not.toHaveBeenCalled();
  hearTab('fallo');
  await pass(1_500);
  expect(signIn).toHaveBeenCalledTimes(1);
});

it('gives way to the other tab for good', async () => {
  hearTab('confirmado');
  isConfirmed.mockResolvedValue(true);
  await pass(60_000);
  wait.entrarYa();
  expect(signIn).not.toHaveBeenCalled();
  expect(onChange).toHaveBeenLastCalledWith('cedida', false);
});

it('after a refused sign-in waits until the person is back', async () => {
  isConfirmed.mockResolvedValue(true);
  signIn.mockResolvedValue(null);
  await pass(60_000);
  expect(signIn).toHaveBeenCalledTimes(1);
  window.dispatchEvent(new Event('focus'));
  await pass(1_500);
  expect(signIn).toHaveBeenCalledTimes(2);
});

it('goes on asking after the person tried too early, however long that took', async () => {
  signIn.mockImplementationOnce(async () => {
    await pause(5_000);
    return null;
  });
  await pass(2_000);
  wait.entrarYa();
  await pass(6_000);
  isConfirmed.mockResolvedValue(true);
  await pass(5_000);
  expect(signIn).toHaveBeenCalledTimes(2);
});

it('stops asking after two hours', async () => {
  await pass(PENDING_SIGNUP_TTL);
  const asked = isConfirmed.mock.calls.length;
  await pass(60_000);
  window.dispatchEvent(new Event('focus'));
  await pass(1_000);
  expect(isConfirmed.mock.calls.length - asked).toBeLessThanOrEqual(1);
});
