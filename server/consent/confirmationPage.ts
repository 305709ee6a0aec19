import { html } from 'hono/html';

interface Asked {
  /** As people know it. */
  service: string;
  /** Who began the connection, and will work with the account. */
  email: string;
  state: string;
  code: string;
}

/** Asks whoever comes back with another browser than the one that began, as desktop applications do. */
export const confirmationPage = ({ service, email, state, code }: Asked) => html`<!doctype html>
<html lang="es">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>Quorvanelle</title>
  <style>
    body { max-width: 26rem; margin: 18vh auto; padding: 0 1.5rem; font: 16px/1.5 system-ui, sans-serif; color-scheme: light dark }
    button { padding: .6rem 1.2rem; font: inherit; font-weight: 600 }
  </style>
  <h1>${service} · Quorvanelle</h1>
  <p>${email} va a poder usar esta cuenta de ${service} en Quorvanelle. ¿Sos vos?</p>
  <p lang="en">${email} will be able to use this ${service} account in Quorvanelle. Is that you?</p>
  <form method="post">
    <input type="hidden" name="state" value="${state}" />
    <input type="hidden" name="code" value="${code}" />
    <button>Conectar · Connect</button>
  </form>
</html>`;
