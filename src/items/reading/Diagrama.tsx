import { useEffect, useState } from 'react';
import { useDiagram } from '../../editor/diagram/useDiagram';

/** A diagram, drawn once what draws it has been loaded. One that can't be drawn shows its source. */
export function Diagrama({ code, width }: { code: string; width: number }) {
  const { svg, error } = useDiagram(code);
  const [clean, setClean] = useState('');
  useEffect(() => {
    if (!svg) return;
    let isOvertaken = false;
    import('../../ui/sanitizeHtml').then(({ sanitizeHtml }) => {
      if (!isOvertaken) setClean(sanitizeHtml(svg, 'drawing'));
    });
    return () => {
      isOvertaken = true;
    };
  }, [svg]);
  if (error) return <pre>{code}</pre>;
  return (
    <figure
      style={width > 0 ? { maxWidth: width } : undefined}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned above.
      dangerouslySetInnerHTML={{ __html: clean }}
    />
  );
}
