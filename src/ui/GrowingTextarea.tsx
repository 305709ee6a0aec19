import { type ComponentProps, useImperativeHandle, useLayoutEffect, useRef } from 'react';

/** Safari before 26.2 doesn't know `field-sizing`. */
const growsByItself = globalThis.CSS?.supports?.('field-sizing', 'content') ?? true;

/** As high as its text, between the limits that its style sets. */
export function GrowingTextarea({ ref, style, ...props }: ComponentProps<'textarea'>) {
  const field = useRef<HTMLTextAreaElement>(null);
  useImperativeHandle(ref, () => field.current as HTMLTextAreaElement);
  useLayoutEffect(() => {
    const element = field.current;
    if (growsByItself || !element) return;
    element.style.height = 'auto';
    const border = element.offsetHeight - element.clientHeight;
    element.style.height = `${element.scrollHeight + border}px`;
  });
  return <textarea ref={field} style={{ fieldSizing: 'content', ...style }} {...props} />;
}
