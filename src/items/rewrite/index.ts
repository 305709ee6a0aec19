export { DocAiPanel } from './DocAiPanel';
export { GeneratedLayer } from './GeneratedLayer';
export { type DocAi, useDocAi } from './useDocAi';
