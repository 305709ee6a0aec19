import { readdir } from 'node:fs/promises';
import type { ServerFunction } from './frame';
import { Refusal, refusalReply } from './refusal';
import type { Services } from './services';

const folder = new URL('./functions/', import.meta.url);

/** Every named function, found in the folder of functions or in one below: a new file is all it takes. */
export async function loadFunctions(): Promise<Map<string, ServerFunction[]>> {
  const functions = new Map<string, ServerFunction[]>();
  const files = (await readdir(folder, { recursive: true }))
    .filter((name) => /^[^.]+\.ts$/.test(name))
    .sort();
  const modules = await Promise.all(
    files.map(
      (name) =>
        import(new URL(name.replaceAll('\\', '/'), folder).href) as Promise<
          Record<string, unknown>
        >,
    ),
  );
  for (const found of modules.flatMap((module) => Object.values(module)).filter(isServerFunction)) {
    const sameName = functions.get(found.name) ?? [];
    if (sameName.some(({ method }) => method === found.method)) {
      throw new Error(`Two server functions answer ${found.method} ${found.name}`);
    }
    functions.set(found.name, [...sameName, found]);
  }
  return functions;
}

export async function callFunction(
  functions: Map<string, ServerFunction[]>,
  services: Services,
  name: string,
  request: Request,
): Promise<Response> {
  const sameName = functions.get(name);
  if (!sameName) {
    return refusalReply(new Refusal(501, `Este servidor todavía no ofrece "${name}".`), name);
  }
  const found = sameName.find(({ method }) => method === request.method);
  if (!found) return refusalReply(new Refusal(405, `"${name}" no acepta ${request.method}.`), name);
  return found.answer(services, request);
}

function isServerFunction(value: unknown): value is ServerFunction {
  return typeof value === 'object' && value !== null && 'answer' in value && 'name' in value;
}
