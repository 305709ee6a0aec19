import { expect, test } from 'vitest';
import { readSettings } from './settings';

test.each([
  [{ HOST: '::' }, 'http://localhost:5180'],
  [{ HOST: '0.0.0.0', PORT: '80' }, 'http://localhost:80'],
  [{ HOST: '::1' }, 'http://[::1]:5180'],
  [{ HOST: '::', PUBLIC_URL: 'https://notas.example.com/' }, 'https://notas.example.com'],
])('people reach a server with %j at %s', (env, address) => {
  expect(readSettings(env).publicUrl).toBe(address);
});

const WHATSAPP = {
  WHATSAPP_TOKEN: 't',
  WHATSAPP_PHONE_ID: '1',
  WHATSAPP_APP_SECRET: 's',
  WHATSAPP_VERIFY_TOKEN: 'v',
};

test.each(Object.keys(WHATSAPP))('without %s the start says that WhatsApp needs it', (name) => {
  expect(() => readSettings({ ...WHATSAPP, [name]: '' })).toThrow(name);
  expect(readSettings(WHATSAPP).whatsapp).toMatchObject({ phoneId: '1', reminderTemplate: null });
});

test.each([
  { PUBLIC_URL: 'https://example.com/notas' },
  { MAIL_URL: 'mail.example.com:587' },
  { TRUST_PROXY: 'nginx' },
  { TRUST_PROXY: '10.0.0.0/' },
  { TRUST_PROXY: '10.0.0.0/33' },
  { WHATSAPP_REMINDER_TEMPLATE: 'recordatorio', ...WHATSAPP },
  { FLAGS: '{"tasks": false}' },
  { FLAGS: '{"showTasks": "no"}' },
])('%j is refused at the start', (env) => {
  const [name = ''] = Object.keys(env);
  expect(() => readSettings(env)).toThrow(name);
});
