import { functionRequest } from '../caller';
import { readReply } from './request';

/** What the link in a letter asks, and the address that it was mailed to. */
export interface DigestMail {
  wish: 'subscribe' | 'unsubscribe';
  email: string;
}

const ANSWERS = { subscribe: 'accept-digest-mail', unsubscribe: 'cancel-digest-mail' } as const;

/** Needs no user: the link itself shows who reads that mail. */
export async function getDigestMail(t: string): Promise<DigestMail> {
  const response = await fetch(...functionRequest('get-digest-mail', { t }, 'GET'));
  return (await readReply<{ data: DigestMail }>(response)).data;
}

export async function answerDigestMail(t: string, wish: DigestMail['wish']): Promise<void> {
  await readReply(await fetch(...functionRequest(ANSWERS[wish], { t }, 'POST')));
}
