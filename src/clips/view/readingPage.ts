const COLOURS = {
  dark: {
    background: '#0f0f0f',
    text: '#e6e6e6',
    link: '#83D2FF',
    faint: '#9a9a9a',
    block: '#191919',
    code: '#191919',
    line: 'rgb(255 255 255 / 10%)',
  },
  light: {
    background: '#ffffff',
    text: '#1a1a1a',
    link: '#0e7490',
    faint: '#666',
    block: '#f5f5f5',
    code: '#f0f0f0',
    line: 'rgb(0 0 0 / 10%)',
  },
};

/**
 * A stored page as a document of its own, to be read. Its HTML stands there as it came: the frame around it
 * runs nothing, and sends nobody word of who reads it.
 */
export function paginaDeLectura(body: string, isDark: boolean): string {
  const colour = COLOURS[isDark ? 'dark' : 'light'];
  return `<!doctype html><html><head><meta charset="utf-8">
<meta name="referrer" content="no-referrer">
<meta name="color-scheme" content="${isDark ? 'dark' : 'light'}">
<base target="_blank">
<style>
html { background: ${colour.background}; color-scheme: ${isDark ? 'dark' : 'light'}; }
body { max-width: 720px; margin: 26px auto 60px; padding: 0 30px; color: ${colour.text};
  font: 15px/1.65 system-ui, -apple-system, "Segoe UI", sans-serif; overflow-wrap: break-word; }
h1, h2, h3, h4, h5, h6 { line-height: 1.3; }
h1 { font-size: 1.6em; } h2 { font-size: 1.3em; } h3 { font-size: 1.12em; }
a { color: ${colour.link}; }
img, video, table { max-width: 100%; height: auto; }
figcaption, blockquote { color: ${colour.faint}; }
blockquote { margin-left: 0; padding-left: 14px; border-left: 3px solid ${colour.line}; }
pre { padding: 12px 14px; background: ${colour.block}; overflow: auto; }
code, pre { font-family: ui-monospace, Menlo, Consolas, monospace; font-size: 0.92em; }
:not(pre) > code { padding: 1px 4px; background: ${colour.code}; }
hr { border: 0; border-top: 1px solid ${colour.line}; }
table { border-collapse: collapse; }
td, th { padding: 5px 9px; border: 1px solid ${colour.line}; }
</style></head><body>${body}</body></html>`;
}
