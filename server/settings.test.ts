import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { dataBeside, readSettings } from './settings';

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

test('a service finds the application and its data wherever it is started', () => {
  const { dataDir, buildDir } = readSettings({});
  const cwd = vi.spyOn(process, 'cwd').mockReturnValue('/');
  onTestFinished(() => cwd.mockRestore());
  expect(readSettings({})).toMatchObject({ dataDir, buildDir });
  expect(readSettings({ DATA_DIR: 'x', BUILD_DIR: 'y' })).toMatchObject({
    dataDir: '/x',
    buildDir: '/y',
  });
});

test('data that lie where the server was once started are named, and no empty ones begun', async () => {
  const root = await mkdtemp(join(tmpdir(), 'quorvanelle-test-'));
  onTestFinished(() => rm(root, { recursive: true }));
  const [project, caller] = [join(root, 'project'), join(root, 'caller')];
  const use = async (folder: string) => {
    await mkdir(join(folder, 'data'), { recursive: true });
    await writeFile(join(folder, 'data/secrets.json'), '{}');
  };
  expect(dataBeside(project, caller)).toBe(join(project, 'data'));
  await use(caller);
  expect(() => dataBeside(project, caller)).toThrow(join(caller, 'data'));
  await use(project);
  expect(dataBeside(project, caller)).toBe(join(project, 'data'));
});
