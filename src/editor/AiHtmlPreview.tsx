import { SafeHtml } from '../ui/SafeHtml';
import { previewHtml } from './stored/preview';

interface AiHtmlPreviewProps {
  /** A stored text, or an assistant's answer. */
  html: string;
  color?: string;
}

/** A text to look at. It fills the space that it is given, and its screen styles what is in it. */
export const AiHtmlPreview = ({ html, color }: AiHtmlPreviewProps) => (
  <SafeHtml
    html={previewHtml(html)}
    className="ai-html-preview"
    style={{ height: '100%', overflow: 'auto', color }}
  />
);
