import type { BlockViewProps } from './blockView';

export function DiagramBlockView({ block }: BlockViewProps<{ code: string; width: number }>) {
  return <pre>{block.props.code}</pre>;
}
