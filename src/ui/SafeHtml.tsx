import { type ComponentProps, useEffect, useMemo, useRef } from 'react';
import { signImagesIn } from '../backend/assets';
import { type Markup, sanitizeHtml } from './sanitizeHtml';

interface SafeHtmlProps extends Omit<ComponentProps<'div'>, 'children' | 'ref'> {
  html: string;
  markup?: Markup;
}

/** Stored, foreign or rendered HTML in the page, cleaned, with the pictures that the person may see. */
export function SafeHtml({ html, markup, ...rest }: SafeHtmlProps) {
  const clean = useMemo(() => ({ __html: sanitizeHtml(html, markup) }), [html, markup]);
  const element = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the text that stands there now.
  useEffect(() => void signImagesIn(element.current), [clean]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the one place for it; it has just been cleaned.
  return <div {...rest} ref={element} dangerouslySetInnerHTML={clean} />;
}
