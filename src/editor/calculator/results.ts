import { collectVariables, type Variables } from './evaluate';
import type { Field } from './fields';
import { shownValue } from './show';

/** What the fields of a document come to. */
export interface Results {
  variables: Variables;
  shown(field: Field): string;
}

/** Computes anew only when a field says something else than before, not when it merely stands elsewhere. */
export function resultsOfFields() {
  let computed: readonly Field[] = [];
  let results = resultsOf(computed);
  return (fields: readonly Field[]): Results => {
    const isSame =
      fields.length === computed.length &&
      fields.every(({ content }, index) => content === computed[index]?.content);
    if (!isSame) results = resultsOf(fields);
    computed = fields;
    return results;
  };
}

function resultsOf(fields: readonly Field[]): Results {
  const variables = collectVariables(fields);
  const values = new Map<string, string>();
  return {
    variables,
    shown({ expression }) {
      const value = values.get(expression) ?? shownValue(expression, variables);
      values.set(expression, value);
      return value;
    },
  };
}
