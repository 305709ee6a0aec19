import DOMPurify from 'dompurify';

/**
 * The one way in which stored or foreign HTML gets into the page. It stands outside the kit's index,
 * so that its library only comes along with a section that needs it.
 */
export function sanitizeHtml(html: unknown): string {
  if (html === null || html === undefined) return '';
  guardTargets();
  return htmlSanitizer.sanitize(String(html), { ADD_ATTR: ['target'] });
}

export const htmlSanitizer = DOMPurify;

let isGuarded = false;

/** A page opened from here must not be able to steer this one. */
function guardTargets() {
  if (isGuarded || typeof window === 'undefined') return;
  isGuarded = true;
  htmlSanitizer.addHook('afterSanitizeAttributes', (element) => {
    if (element.getAttribute('target')) element.setAttribute('rel', 'noopener noreferrer');
  });
}
