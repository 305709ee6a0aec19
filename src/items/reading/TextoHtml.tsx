import { use, useMemo } from 'react';
import { htmlToElement } from '../../editor/htmlToElement';
import { sanitizeHtml } from '../../ui/sanitizeHtml';
import { LecturaContext } from './context';

/** A text stored as HTML, with the addresses that show its files. */
export function TextoHtml({ html }: { html: string }) {
  const { archivo } = use(LecturaContext);
  const shown = useMemo(() => {
    const element = htmlToElement(sanitizeHtml(html));
    for (const name of ['src', 'href']) {
      for (const part of element.querySelectorAll(`[${name}]`)) {
        part.setAttribute(name, archivo(part.getAttribute(name) ?? ''));
      }
    }
    return element.innerHTML;
  }, [html, archivo]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned above.
  return <div dangerouslySetInnerHTML={{ __html: shown }} />;
}
