import { type ComponentProps, useMemo } from 'react';
import { sanitizeHtml } from './sanitizeHtml';

interface SafeHtmlProps extends Omit<ComponentProps<'div'>, 'children'> {
  html: string;
}

/** Stored, foreign or rendered HTML in the page, cleaned. */
export function SafeHtml({ html, ...rest }: SafeHtmlProps) {
  const clean = useMemo(() => ({ __html: sanitizeHtml(html) }), [html]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the one place for it; it has just been cleaned.
  return <div {...rest} dangerouslySetInnerHTML={clean} />;
}
