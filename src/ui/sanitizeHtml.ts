import DOMPurify, { type Config, type DOMPurify as Purifier } from 'dompurify';

/**
 * Who wrote the HTML: people and other programs, the typesetter of formulas, what draws diagrams, or what
 * reads an office file.
 */
export type Markup = 'text' | 'formula' | 'drawing' | 'file';

const words = (names: string) => names.trim().split(/\s+/);

/**
 * All that a text needs. Neither classes nor ids: with those of the application, a text could lay itself
 * over the page. What isn't here leaves its words behind. The drawn elements are the icons of references.
 */
const TEXT: Config = {
  ALLOWED_TAGS: words(`
    #text a abbr article aside audio b big blockquote br caption center circle cite code col colgroup
    dd del details dfn div dl dt em figcaption figure footer h1 h2 h3 h4 h5 h6 header hr i img
    input ins kbd li main mark ol p path picture pre q rect rp rt ruby s samp section small source span
    strike strong sub summary sup svg table tbody td tfoot th thead time tr tt u ul var video wbr
  `),
  ALLOWED_ATTR: words(`
    alt checked colspan controls dir height href lang open reversed rowspan src start style target title
    type value width
    data-checked data-cite data-diagram data-entity data-math data-ref data-ref-id data-ref-title data-ref-url
    data-type data-wi
    aria-hidden cx cy d fill r rx stroke stroke-linecap stroke-linejoin stroke-width viewBox x y
  `),
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
};

/** What the editor reads out of a style. None of it moves anything, or loads a file. */
const TEXT_STYLES = new Set(
  words('color background-color text-align font-weight font-style text-decoration-line width'),
);

const CONFIGS: Record<Markup, Config> = {
  text: TEXT,
  formula: {
    ALLOWED_TAGS: words('#text span svg path line'),
    ALLOWED_ATTR: words(
      'aria-hidden class d height preserveAspectRatio stroke-width style viewBox width x1 x2 y1 y2',
    ),
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  },
  drawing: { USE_PROFILES: { svg: true, svgFilters: true }, ADD_ATTR: ['target'] },
  // Its notes are reached by their ids, which get a beginning that no other id has.
  file: {
    ALLOWED_TAGS: words(`
      #text a b blockquote br dd dl dt em h1 h2 h3 h4 h5 h6 hr i img li ol p pre s strong sub sup table
      tbody td th thead tr u ul
    `),
    ALLOWED_ATTR: words('alt colspan href id rowspan src target title'),
    SANITIZE_NAMED_PROPS: true,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  },
};

const purifiers: Partial<Record<Markup, Purifier>> = {};

/**
 * The one way in which stored or foreign HTML gets into the page. It stands outside the kit's index,
 * so that its library only comes along with a section that needs it.
 */
export function sanitizeHtml(html: unknown, markup: Markup = 'text'): string {
  if (html === null || html === undefined) return '';
  purifiers[markup] ??= purifierOf(markup);
  return purifiers[markup].sanitize(String(html), CONFIGS[markup]);
}

function purifierOf(markup: Markup): Purifier {
  const purifier = DOMPurify(window);
  purifier.addHook('afterSanitizeAttributes', (element) => {
    const isOutside = markup === 'file' && /^[^#]/.test(element.getAttribute('href') ?? '');
    if (isOutside) element.setAttribute('target', '_blank');
    // A page opened from here must not be able to steer this one.
    if (element.getAttribute('target')) element.setAttribute('rel', 'noopener noreferrer');
    if (markup !== 'text') return;
    if (element.hasAttribute('style')) keepTextStyles(element as HTMLElement);
    // Of all fields, a text has boxes alone, and they are ticked in the editor.
    if (element.tagName !== 'INPUT') return;
    if (element.getAttribute('type')?.toLowerCase() !== 'checkbox') element.remove();
    else element.setAttribute('disabled', '');
  });
  return purifier;
}

function keepTextStyles(element: HTMLElement) {
  const { style } = element;
  const kept = Array.from(style)
    .filter((name) => TEXT_STYLES.has(name) && style.getPropertyValue(name) !== 'initial')
    .map((name) => `${name}: ${style.getPropertyValue(name)}`);
  if (kept.length > 0) element.setAttribute('style', kept.join('; '));
  else element.removeAttribute('style');
}
