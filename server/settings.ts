import { existsSync } from 'node:fs';
import { BlockList, isIP, isIPv6 } from 'node:net';
import { availableParallelism } from 'node:os';
import { join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { type Flags, TODO_ENCENDIDO } from '../src/records/flags';
import { StartError } from './startError';

/** Everything that can be set from outside, with its default. All of it comes from the environment. */
export interface Settings {
  port: number;
  host: string;
  /** The address people reach the application at: mailed links and return addresses begin with it. */
  publicUrl: string;
  /** The proxies that are believed about whom they speak for. Those of this machine always are. */
  trustedProxies: BlockList;
  /** Holds the embedded database, uploaded files, the server's own keys and the mail outbox. */
  dataDir: string;
  /** Takes the keys of `dataDir` for good, or makes them, where the database was used with others. */
  newKeys: boolean;
  /** The built application: what `npm start` builds and serves. */
  buildDir: string;
  /** A PostgreSQL address; without one the embedded database under `dataDir` is used. */
  databaseUrl: string | null;
  /** An smtp:// address; without one each mail becomes a file under `dataDir`/outbox. */
  mailUrl: string | null;
  mailFrom: string;
  /** A chat-completions address for language work, its key and the model to ask for. */
  aiUrl: string | null;
  aiKey: string | null;
  aiModel: string;
  /** Tokens that it takes at once, question and answer together. Null for one that takes whatever it is given. */
  aiContext: number | null;
  /** How long the model may stay silent before it counts as gone. A small machine takes its time to begin. */
  aiPatienceSeconds: number;
  /** What turns speech into words: without an address of its own form, the server does it by itself. */
  speechUrl: string | null;
  speechKey: string | null;
  /** "small", "base", a file, or an address that ends with "#sha256=…". With `speechUrl` the name of its model. */
  speechModel: string | null;
  /** The engine's threads wait for each other by spinning: with more of them than free cores it all but stops. */
  speechThreads: number;
  /** Pages of the server's own network may be saved as clips: for a company whose people trust each other. */
  clipsFromOwnNetwork: boolean;
  /** Calendars may be subscribed to that lie in the server's own network, for the same reason. */
  calendarsFromOwnNetwork: boolean;
  /** The mailbox whose mail becomes clips, and the address that people reach it at. */
  clipMail: Mailbox | null;
  /** How long an access token lives, in seconds. */
  accessTokenSeconds: number;
  /** How often open channels are checked again: whoever was signed out or removed hears nothing from then on. */
  channelCheckSeconds: number;
  /** How much each workspace may store, in megabytes; each person as much again outside of any. */
  storageQuotaMb: number;
  /** OpenID Connect client for "sign in with Google". */
  googleIssuer: string;
  googleClientId: string | null;
  googleClientSecret: string | null;
  /** This server's OAuth applications at ClickUp and Jira, and where their services are. */
  clickupClientId: string | null;
  clickupClientSecret: string | null;
  clickupUrl: string;
  clickupSignInUrl: string;
  jiraClientId: string | null;
  jiraClientSecret: string | null;
  jiraUrl: string;
  jiraSignInUrl: string;
  /** Where the calendars of Google are, and its OAuth: that takes the client of "sign in with Google". */
  googleUrl: string;
  googleContactsUrl: string;
  googleConsentUrl: string;
  googleTokenUrl: string;
  /** This server's OAuth application at Microsoft. */
  microsoftClientId: string | null;
  microsoftClientSecret: string | null;
  microsoftUrl: string;
  microsoftSignInUrl: string;
  icloudUrl: string;
  /** This server's public integration at Notion, from which people bring pages along. */
  notionClientId: string | null;
  notionClientSecret: string | null;
  notionUrl: string;
  /** The token of this server's Telegram bot. */
  telegramToken: string | null;
  telegramUrl: string;
  /** This server's number at WhatsApp's business service. */
  whatsapp: WhatsAppNumber | null;
  /** The phone app's id: the scheme of its addresses, and whom Apple's sign-in tokens are made for. */
  phoneAppId: string;
  appleIssuer: string;
  /** What src/platform/deployment.ts knows by name (measuring, web domains, downloads), as a JSON object. */
  deployment: Record<string, unknown>;
  /** Areas of the workspace that are switched off, or on again: as src/records/flags.ts names them. */
  flags: Partial<Flags>;
  /** E-mail addresses of the accounts that may open the administrator's pages. */
  adminEmails: string[];
  /** The same of those who see new sections first. Where nobody is named, everybody sees them. */
  earlyUsers: string[];
}

/** A service manager starts the server in a folder of its own choice. */
export const PROJECT = fileURLToPath(new URL('../', import.meta.url));

export function readSettings(env: NodeJS.ProcessEnv = process.env): Settings {
  const port = wholeNumber(env, 'PORT', 5180);
  const host = env.HOST || '127.0.0.1';
  return {
    port,
    host,
    publicUrl: ownAddress(env, host, port),
    trustedProxies: networks(env, 'TRUST_PROXY', ['127.0.0.0/8', '::1']),
    dataDir: env.DATA_DIR ? resolve(env.DATA_DIR) : dataBeside(PROJECT, process.cwd()),
    newKeys: env.NEW_KEYS === '1',
    buildDir: resolve(env.BUILD_DIR || join(PROJECT, 'dist')),
    databaseUrl: env.DATABASE_URL || null,
    mailUrl: mailServer(env, 'MAIL_URL'),
    mailFrom: env.MAIL_FROM || 'Quorvanelle <no-reply@quorvanelle.invalid>',
    aiUrl: optionalAddress(env, 'AI_URL'),
    aiKey: env.AI_KEY || null,
    aiModel: env.AI_MODEL || 'default',
    aiContext: wholeNumber(env, 'AI_CONTEXT', 0) || null,
    aiPatienceSeconds: wholeNumber(env, 'AI_PATIENCE_SECONDS', 120),
    speechUrl: optionalAddress(env, 'SPEECH_URL'),
    speechKey: env.SPEECH_KEY || null,
    speechModel: env.SPEECH_MODEL || null,
    speechThreads: wholeNumber(env, 'SPEECH_THREADS', Math.min(2, availableParallelism())),
    clipsFromOwnNetwork: env.CLIPS_FROM_OWN_NETWORK === '1',
    calendarsFromOwnNetwork: env.CALENDARS_FROM_OWN_NETWORK === '1',
    clipMail: mailbox(env, 'CLIP_MAIL_URL'),
    accessTokenSeconds: wholeNumber(env, 'ACCESS_TOKEN_SECONDS', 3600),
    channelCheckSeconds: wholeNumber(env, 'CHANNEL_CHECK_SECONDS', 10),
    storageQuotaMb: wholeNumber(env, 'STORAGE_QUOTA_MB', 20 * 1024),
    googleIssuer: env.GOOGLE_ISSUER || 'https://accounts.google.com',
    googleClientId: env.GOOGLE_CLIENT_ID || null,
    googleClientSecret: env.GOOGLE_CLIENT_SECRET || null,
    clickupClientId: env.CLICKUP_CLIENT_ID || null,
    clickupClientSecret: env.CLICKUP_CLIENT_SECRET || null,
    clickupUrl: webAddress(env, 'CLICKUP_URL', 'https://api.clickup.com'),
    clickupSignInUrl: webAddress(env, 'CLICKUP_SIGN_IN_URL', 'https://app.clickup.com'),
    jiraClientId: env.JIRA_CLIENT_ID || null,
    jiraClientSecret: env.JIRA_CLIENT_SECRET || null,
    jiraUrl: webAddress(env, 'JIRA_URL', 'https://api.atlassian.com'),
    jiraSignInUrl: webAddress(env, 'JIRA_SIGN_IN_URL', 'https://auth.atlassian.com'),
    googleUrl: webAddress(env, 'GOOGLE_URL', 'https://www.googleapis.com'),
    googleContactsUrl: webAddress(env, 'GOOGLE_CONTACTS_URL', 'https://people.googleapis.com'),
    googleConsentUrl: webAddress(env, 'GOOGLE_CONSENT_URL', 'https://accounts.google.com'),
    googleTokenUrl: webAddress(env, 'GOOGLE_TOKEN_URL', 'https://oauth2.googleapis.com'),
    microsoftClientId: env.MICROSOFT_CLIENT_ID || null,
    microsoftClientSecret: env.MICROSOFT_CLIENT_SECRET || null,
    microsoftUrl: webAddress(env, 'MICROSOFT_URL', 'https://graph.microsoft.com'),
    microsoftSignInUrl: webAddress(
      env,
      'MICROSOFT_SIGN_IN_URL',
      'https://login.microsoftonline.com',
    ),
    icloudUrl: webAddress(env, 'ICLOUD_URL', 'https://caldav.icloud.com'),
    notionClientId: env.NOTION_CLIENT_ID || null,
    notionClientSecret: env.NOTION_CLIENT_SECRET || null,
    notionUrl: webAddress(env, 'NOTION_URL', 'https://api.notion.com'),
    telegramToken: env.TELEGRAM_TOKEN || null,
    telegramUrl: webAddress(env, 'TELEGRAM_URL', 'https://api.telegram.org'),
    whatsapp: whatsAppNumber(env),
    phoneAppId: env.PHONE_APP_ID || 'app.quorvanelle.phone',
    appleIssuer: env.APPLE_ISSUER || 'https://appleid.apple.com',
    deployment: jsonObject(env, 'DEPLOYMENT'),
    flags: areas(env, 'FLAGS'),
    adminEmails: addresses(env, 'ADMIN_EMAILS'),
    earlyUsers: addresses(env, 'EARLY_USERS'),
  };
}

/**
 * Where a project keeps its data. They once lay wherever the server was started: whoever has them there must find no
 * empty database instead.
 */
export function dataBeside(project: string, caller: string): string {
  const [own, other] = [join(project, 'data'), join(caller, 'data')];
  const isUsed = (folder: string) => existsSync(join(folder, 'secrets.json'));
  if (isUsed(own) || !isUsed(other)) return own;
  throw new StartError(
    `There are data in ${other} and none in ${own}. Say where they belong: set DATA_DIR to one of the two.`,
  );
}

const addresses = (env: NodeJS.ProcessEnv, name: string): string[] =>
  (env[name] || '')
    .split(',')
    .map((address) => address.trim().toLowerCase())
    .filter(Boolean);

function wholeNumber(env: NodeJS.ProcessEnv, name: string, fallback: number): number {
  const text = env[name];
  if (!text) return fallback;
  const value = Number(text);
  if (!Number.isInteger(value) || value < 0) {
    throw new StartError(`${name} must be a whole number, not "${text}".`);
  }
  return value;
}

function webAddress(env: NodeJS.ProcessEnv, name: string, fallback: string): string {
  const text = env[name] || fallback;
  if (!/^https?:/.test(text) || !URL.canParse(text)) {
    throw new StartError(`${name} must be an address such as https://example.com, not "${text}".`);
  }
  return text.replace(/\/+$/, '');
}

/** Says nothing of the address itself, which may hold a password. */
function mailServer(env: NodeJS.ProcessEnv, name: string): string | null {
  const text = env[name];
  if (!text) return null;
  if (/^smtps?:\/\/./.test(text) && URL.canParse(text)) return text;
  throw new StartError(`${name} must be an address such as smtp://mail.example.com:587.`);
}

interface Mailbox {
  server: { host: string; port: number; secure: boolean; auth: { user: string; pass: string } };
  address: string;
  /** The server whose `Authentication-Results` tell who has really sent a mail. */
  vouching?: string | null;
}

/** Says nothing of the address itself, which holds a password. */
function mailbox(env: NodeJS.ProcessEnv, name: string): Mailbox | null {
  const text = env[name];
  if (!text) return null;
  const url = URL.canParse(text) ? new URL(text) : null;
  const [user = '', pass = ''] = [url?.username, url?.password].map((part) =>
    decodeURIComponent(part ?? ''),
  );
  const address = url?.searchParams.get('address') ?? user;
  const secure = url?.protocol === 'imaps:';
  if (!url || !/^imaps?:$/.test(url.protocol) || !/^[^@\s]+@[^@\s]+$/.test(address)) {
    throw new StartError(
      `${name} must be an address such as imaps://clips%40example.com:PASSWORD@imap.example.com.`,
    );
  }
  const port = Number(url.port) || (secure ? 993 : 143);
  const vouching = url.searchParams.get('vouching');
  return { server: { host: url.hostname, port, secure, auth: { user, pass } }, address, vouching };
}

export interface WhatsAppNumber {
  /** The service's address, with the version of its API. */
  url: string;
  token: string;
  phoneId: string;
  /** What its calls are signed with. */
  appSecret: string;
  /** What it says when it is told the address that it is to call. */
  verifyToken: string;
  /** A text that the business has had approved: reminders go by it when nobody wrote for a day. */
  reminderTemplate: { name: string; language: string } | null;
}

function whatsAppNumber(env: NodeJS.ProcessEnv): WhatsAppNumber | null {
  const needed = {
    WHATSAPP_TOKEN: env.WHATSAPP_TOKEN || '',
    WHATSAPP_PHONE_ID: env.WHATSAPP_PHONE_ID || '',
    WHATSAPP_APP_SECRET: env.WHATSAPP_APP_SECRET || '',
    WHATSAPP_VERIFY_TOKEN: env.WHATSAPP_VERIFY_TOKEN || '',
  };
  const missing = Object.entries(needed).flatMap(([name, value]) => (value ? [] : [name]));
  if (missing.length === Object.keys(needed).length) return null;
  if (missing.length > 0) throw new StartError(`WhatsApp needs ${missing.join(' and ')}, too.`);
  const template = env.WHATSAPP_REMINDER_TEMPLATE;
  const [, name, language] = /^(\w+):(\w+)$/.exec(template ?? '') ?? [];
  if (template && !(name && language)) {
    throw new StartError(
      `WHATSAPP_REMINDER_TEMPLATE must be a name and a language, such as recordatorio:es, not "${template}".`,
    );
  }
  return {
    url: webAddress(env, 'WHATSAPP_URL', 'https://graph.facebook.com/v25.0'),
    token: needed.WHATSAPP_TOKEN,
    phoneId: needed.WHATSAPP_PHONE_ID,
    appSecret: needed.WHATSAPP_APP_SECRET,
    verifyToken: needed.WHATSAPP_VERIFY_TOKEN,
    reminderTemplate: name && language ? { name, language } : null,
  };
}

function ownAddress(env: NodeJS.ProcessEnv, host: string, port: number): string {
  const isEverywhere = ['0.0.0.0', '::'].includes(host);
  const name = isEverywhere ? 'localhost' : isIPv6(host) ? `[${host}]` : host;
  const address = webAddress(env, 'PUBLIC_URL', `http://${name}:${port}`);
  const { origin, pathname, search, hash } = new URL(address);
  if (pathname + search + hash === '/') return address;
  throw new StartError(
    `PUBLIC_URL can't have a path: give Quorvanelle a name of its own, such as ${origin}.`,
  );
}

function networks(env: NodeJS.ProcessEnv, name: string, always: readonly string[]): BlockList {
  const found = new BlockList();
  const given = (env[name] ?? '').split(',').map((each) => each.trim());
  for (const text of [...always, ...given.filter(Boolean)]) {
    const [address = '', length] = text.split('/');
    const family = isIPv6(address) ? 'ipv6' : 'ipv4';
    const longest = family === 'ipv6' ? 128 : 32;
    const bits = length === undefined ? longest : Number(length || NaN);
    if (!isIP(address) || !Number.isInteger(bits) || bits < 0 || bits > longest) {
      throw new StartError(
        `${name} takes addresses such as 10.0.0.7 or 10.0.0.0/8, not "${text}".`,
      );
    }
    found.addSubnet(address, bits, family);
  }
  return found;
}

const optionalAddress = (env: NodeJS.ProcessEnv, name: string): string | null =>
  env[name] ? webAddress(env, name, '') : null;

function jsonObject(env: NodeJS.ProcessEnv, name: string): Record<string, unknown> {
  try {
    return { ...JSON.parse(env[name] || '{}') };
  } catch {
    throw new StartError(`${name} must be a JSON object.`);
  }
}

function areas(env: NodeJS.ProcessEnv, name: string): Partial<Flags> {
  const given = jsonObject(env, name);
  for (const [area, isOn] of Object.entries(given)) {
    if (!Object.hasOwn(TODO_ENCENDIDO, area) || typeof isOn !== 'boolean') {
      const known = Object.keys(TODO_ENCENDIDO).join(', ');
      throw new StartError(`${name} says true or false of ${known}, not "${area}": ${isOn}.`);
    }
  }
  return given;
}
