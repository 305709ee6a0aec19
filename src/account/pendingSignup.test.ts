// @vitest-environment jsdom
import { beforeEach, describe, expect, it } from 'vitest';
import {
  guardarAltaPendiente,
  interpretarAvisoDeAlta,
  olvidarAltaPendiente,
  PENDING_SIGNUP_TTL,
  tomarAltaPendiente,
} from './pendingSignup';

const alta = { email: ' Ana@Mail.com ', password: 'Secreta123', userId: 'u1' };

beforeEach(olvidarAltaPendiente);

describe('kept sign-up', () => {
  it('is found by the same address however it is typed, and by no other', () => {
    guardarAltaPendiente(alta);
    expect(tomarAltaPendiente('ANA@mail.com ')?.userId).toBe('u1');
    expect(tomarAltaPendiente('eva@mail.com')).toBeNull();
    expect(tomarAltaPendiente()?.email).toBe('ana@mail.com');
  });

  it('stays when a later one comes without a password', () => {
    guardarAltaPendiente(alta);
    guardarAltaPendiente({ email: 'eva@mail.com', password: '' });
    expect(tomarAltaPendiente()?.email).toBe('ana@mail.com');
  });

  it('lives two hours, then is gone for good', () => {
    guardarAltaPendiente(alta, 1000);
    expect(tomarAltaPendiente(null, 1000 + PENDING_SIGNUP_TTL)).not.toBeNull();
    expect(tomarAltaPendiente(null, 1001 + PENDING_SIGNUP_TTL)).toBeNull();
    expect(tomarAltaPendiente(null, 1000)).toBeNull();
  });

  it.each([
    ['/oauth/consent?authorization_id=7', '/oauth/consent?authorization_id=7'],
    ['//other.site', null],
    ['/\\other.site', null],
    ['/\t/other.site', null],
    ['https://other.site', null],
  ])('sends the person to %j as %j', (destino, kept) => {
    guardarAltaPendiente({ ...alta, destino });
    expect(tomarAltaPendiente()?.destino).toBe(kept);
  });
});

it.each([
  [{ tipo: 'confirmando', email: 'ana@mail.com' }, { pausaHasta: 20_500 }],
  [{ tipo: 'fallo', email: 'ana@mail.com' }, { pausaHasta: 0 }],
  [{ tipo: 'confirmado', email: 'ana@mail.com' }, { cedida: true }],
  [{ tipo: 'confirmado', email: 'eva@mail.com' }, null],
  [{}, null],
] as const)('reads the message %j of another tab as %j', (aviso, lectura) => {
  expect(interpretarAvisoDeAlta(aviso, ' Ana@mail.com', 500)).toEqual(lectura);
});
