export {
  customRecapTemplates,
  DEFAULT_RECAP_STYLE,
  initialRecapStyle,
  MAX_RECAP_TEMPLATES,
  RECAP_TEMPLATE_EXAMPLE,
  type RecapStyle,
  recapStyleOptions,
  recapStyles,
  rememberRecapStyle,
} from './recapStyles';
export { SummarizeModal } from './SummarizeModal';
export { EXTENSIONES, SummaryLengthPicker } from './SummaryLengthPicker';
export { ESTILOS } from './templates';
