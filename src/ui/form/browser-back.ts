type Guard = (event: PopStateEvent) => void;

/** Of the changed forms that lie on each other, the one in front asks. */
let guards: readonly Guard[] = [];

export function guardBrowserBack(guard: Guard): () => void {
  guards = [...guards, guard];
  return () => {
    guards = guards.filter((other) => other !== guard);
  };
}

window.addEventListener('popstate', (event) => guards.at(-1)?.(event));
