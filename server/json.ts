/** No honest request has more lists and objects, and reading many more keeps everybody waiting for seconds. */
const MOST_NESTS = 2_000_000;

/** Reads what somebody sent; throws where it is no JSON, or made to wear the server out. */
export function parseJson(text: string): unknown {
  let left = MOST_NESTS;
  // Each takes two signs at least.
  if (text.length > 2 * MOST_NESTS) {
    for (const sign of '[{') {
      for (let at = text.indexOf(sign); at >= 0; at = text.indexOf(sign, at + 1)) {
        left -= 1;
        if (left < 0) throw new SyntaxError('Too many lists and objects');
      }
    }
  }
  return JSON.parse(text);
}

/** The same for the body of a request; null where it is none. */
export function jsonOf(request: { text(): Promise<string> }): Promise<unknown> {
  return request
    .text()
    .then(parseJson)
    .catch(() => null);
}
