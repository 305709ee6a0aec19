/** The service understood and will never take this. Anything else may pass. */
export class ChatRefusal extends Error {}

interface Question {
  /** What is posted; without it something is read. */
  fields?: object | undefined;
  token?: string;
  signal?: AbortSignal | undefined;
  /** In seconds. */
  patience?: number;
}

/** One request to a chat's service. Address and headers hold the bot's token: no error may tell them. */
export async function askChat(
  title: string,
  address: string,
  { fields, token, signal, patience = 15 }: Question,
): Promise<unknown> {
  const timeout = AbortSignal.timeout(patience * 1000);
  const response = await fetch(address, {
    method: fields ? 'POST' : 'GET',
    headers: {
      ...(fields && { 'content-type': 'application/json' }),
      ...(token && { authorization: `Bearer ${token}` }),
    },
    ...(fields && { body: JSON.stringify(fields) }),
    redirect: 'error',
    signal: signal ? AbortSignal.any([signal, timeout]) : timeout,
  }).catch((error: Error) => {
    throw new Error(`${title} doesn't answer (${error.name})`);
  });
  if (response.status === 429 || response.status >= 500) {
    throw new Error(`${title} is away for now (${response.status})`);
  }
  return response.json();
}
