import { useEffect, useState } from 'react';
import { loadTypesetter } from '../../editor/math/typesetter';

/** A formula, set once what sets it has been loaded; until then its source. */
export function Formula({ code, display = false }: { code: string; display?: boolean }) {
  const [html, setHtml] = useState('');
  useEffect(() => {
    let isOvertaken = false;
    Promise.all([loadTypesetter(), import('../../ui/sanitizeHtml')])
      .then(([typeset, { sanitizeHtml }]) => {
        if (!isOvertaken) setHtml(sanitizeHtml(typeset(code, display), 'formula'));
      })
      .catch((error) => console.error('[formula]', error));
    return () => {
      isOvertaken = true;
    };
  }, [code, display]);
  if (!html) return <code>{code}</code>;
  // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned above.
  return <span dangerouslySetInnerHTML={{ __html: html }} />;
}
