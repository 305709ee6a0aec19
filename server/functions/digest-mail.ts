import { z } from 'zod';
import { countAttempt } from '../auth/attempts';
import { callerAddress } from '../auth/callerAddress';
import { type PublicCall, publicFunction } from '../frame';
import { refuse } from '../refusal';
import { answer, readerOf, WISHES, type Wish } from '../reports/secondReader';

/** Sealed into a letter's link: whoever has it reads that mail. */
const input = z.object({ t: z.string().max(2000) });
type Call = PublicCall<z.infer<typeof input>>;

async function opened({ db, services, request, input }: Call, wishes: readonly Wish[]) {
  await countAttempt(db, ['openingFromAddress', callerAddress(request)]);
  for (const wish of wishes) {
    const who = readerOf(services.secrets, wish, input.t);
    if (who) return { wish, ...who };
  }
  return refuse(400, 'El link está incompleto.');
}

const follow = (wish: Wish) => async (call: Call) =>
  answer(call.db, await opened(call, [wish]), wish);

/** What a letter's link is for, and whose it is. It changes nothing: programs that check mails open links too. */
export const getDigestMail = publicFunction({
  name: 'get-digest-mail',
  method: 'GET',
  input,
  async run(call) {
    const { wish, email } = await opened(call, WISHES);
    return { wish, email };
  },
});

export const acceptDigestMail = publicFunction({
  name: 'accept-digest-mail',
  input,
  transaction: false,
  run: follow('subscribe'),
});

export const cancelDigestMail = publicFunction({
  name: 'cancel-digest-mail',
  input,
  transaction: false,
  run: follow('unsubscribe'),
});
