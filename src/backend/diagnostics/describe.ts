/** One line of text for any value, as a reader of the report would want to see it. */
export function describeValue(value: unknown): string {
  try {
    return describe(value);
  } catch {
    return ownText(value);
  }
}

function describe(value: unknown): string {
  if (typeof value === 'string') return value;
  if (typeof value === 'function') return `[function ${value.name || 'anónima'}]`;
  if (value === null || typeof value !== 'object') return String(value);
  if (value instanceof Error) {
    return `${value.name}: ${value.message}${value.stack ? `\n${value.stack}` : ''}`;
  }
  if (isElement(value)) return describeElement(value);
  if (typeof Response !== 'undefined' && value instanceof Response) {
    return `[Response ${value.status} ${value.url}]`;
  }
  return JSON.stringify(value, seenOnce()) ?? ownText(value);
}

function seenOnce() {
  const seen = new WeakSet<object>();
  return (_key: string, value: unknown) => {
    if (value === null || typeof value !== 'object') return value;
    if (value instanceof Error) return `${value.name}: ${value.message}`;
    if (isElement(value)) return describeElement(value);
    if (seen.has(value)) return '[circular]';
    seen.add(value);
    return value;
  };
}

function ownText(value: unknown): string {
  try {
    return String(value);
  } catch {
    return '[no serializable]';
  }
}

const isElement = (value: object): value is Element =>
  typeof Element !== 'undefined' && value instanceof Element;

/** Like "<button#guardar.primario>". */
export function describeElement(element: Element): string {
  const id = element.id && `#${element.id}`;
  const classes = (element.getAttribute('class') ?? '').split(/\s+/).filter(Boolean).slice(0, 3);
  return `<${element.tagName.toLowerCase()}${id}${classes.map((name) => `.${name}`).join('')}>`;
}
