import type { BlockViewProps } from './blockView';

export function MathBlockView({ block }: BlockViewProps<{ code: string }>) {
  return <pre>{block.props.code}</pre>;
}
