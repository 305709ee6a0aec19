import { escaparAtributo } from '../../src/records/html';
import { type MailLanguage, mailLanguage } from '../mail/letters';

const WORDS: Record<MailLanguage, { title: string; warning: string }> = {
  es: {
    title: 'Una página de otra persona',
    warning:
      'Esta página la hizo otra persona, no Quorvanelle. No escribas en ella ninguna contraseña.',
  },
  en: {
    title: 'A page by somebody else',
    warning: 'Somebody else made this page, not Quorvanelle. Never type a password into it.',
  },
};

/**
 * What opens a stored page by itself stands at the application's own address. So we say above it, in our words alone,
 * whose it isn't; the page is in a frame below, which asks for the same address.
 */
export function underOurBar(request: Request): Response {
  const language = mailLanguage(request.headers.get('accept-language'));
  const { title, warning } = WORDS[language];
  const { pathname, search } = new URL(request.url);
  const body = `<!doctype html>
<html lang="${language}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>
  :root { color-scheme: light dark; }
  body { display: flex; flex-direction: column; height: 100dvh; margin: 0; }
  p { margin: 0; padding: 10px 16px; background: #5b3a00; color: #fff; font: 14px/1.4 system-ui, sans-serif; }
  iframe { flex: 1; border: 0; background: #fff; color-scheme: light; }
</style>
<p>${warning}</p>
<iframe src="${escaparAtributo(pathname + search)}" title="${title}" sandbox="${SANDBOX}"></iframe>
</html>`;
  return new Response(body, {
    headers: {
      'content-type': 'text/html; charset=utf-8',
      'cache-control': 'private, no-cache',
      vary: VARY,
      'referrer-policy': 'no-referrer',
      'x-content-type-options': 'nosniff',
      // A link in the page may lead anywhere, below the same words.
      'content-security-policy':
        "default-src 'none'; style-src 'unsafe-inline'; frame-src 'self' https: http:; base-uri 'none'; form-action 'none'; frame-ancestors 'none'",
    },
  });
}

/** Never "allow-same-origin": the page would then be one of the application. */
export const SANDBOX = 'allow-scripts allow-forms allow-popups allow-modals allow-downloads';

/** What tells the page from its frame: a browser keeps both answers. */
export const VARY = 'sec-fetch-dest';
