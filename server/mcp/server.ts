import { McpServer } from '@modelcontextprotocol/server';
import type { Visit } from '../frame';
import { refusalOf } from '../refusal';
import type { Tool } from './tool';
import { artifactTools } from './tools/artifacts';
import { atlasTools } from './tools/atlas';
import { dayTools } from './tools/days';
import { documentTools } from './tools/documents';
import { recapTools } from './tools/recaps';
import { taskTools } from './tools/tasks';
import { workspaceTools } from './tools/workspaces';

/**
 * All that outside programs can do. None deletes, shares, publishes or mails anything: a model is led by what it
 * reads, and that may be anybody's text.
 */
const tools: readonly Tool[] = [
  ...workspaceTools,
  ...dayTools,
  ...taskTools,
  ...documentTools,
  ...recapTools,
  ...atlasTools,
  ...artifactTools,
];

/** What one request of an outside program speaks to. */
export function serverFor(visit: Visit): McpServer {
  const server = new McpServer(
    { name: 'quorvanelle', title: 'Quorvanelle', version: '1' },
    {
      // The tools never change: nobody needs to keep a line open for news of them.
      capabilities: { tools: { listChanged: false } },
      instructions:
        'Notas del día, tareas, documentos, resúmenes de reuniones y el Atlas de una persona. Empezá por list_workspaces: da los ids y la fecha de hoy.',
    },
  );
  for (const tool of tools) {
    const annotations = {
      readOnlyHint: tool.does === 'reads',
      destructiveHint: tool.does === 'changes',
      openWorldHint: false,
    };
    server.registerTool(
      tool.name,
      { title: tool.title, description: tool.description, inputSchema: tool.input, annotations },
      (input) => answerOf(tool, visit, input),
    );
  }
  return server;
}

async function answerOf(tool: Tool, visit: Visit, input: Record<string, unknown>) {
  const said = (text: string) => ({ content: [{ type: 'text' as const, text }] });
  try {
    return said(await tool.run(visit, input));
  } catch (error) {
    // The library would pass on whatever an error says, SQL included.
    return { isError: true, ...said(refusalOf(error, `mcp ${tool.name}`).message) };
  }
}
