/*
 * Turns element names into prefixed test ids and reads the names back out of them, with
 * DESIGN_ELEMENTS as the list of valid names.
 */
import { DESIGN_ELEMENTS, type DesignElement } from './tables/elements';

export const DESIGN_EL_PREFIX = 'design-el-';

const NAMES: ReadonlySet<string> = new Set(DESIGN_ELEMENTS);

/** The test id of a screen's main region. */
export function designEl(name: DesignElement): string {
  return `${DESIGN_EL_PREFIX}${name}`;
}

export function isDesignElement(name: string): name is DesignElement {
  return NAMES.has(name);
}

/**
 * Without the prefix the answer is undefined; a prefixed id with an unlisted name throws instead.
 */
export function designElToken(testID: string | undefined): DesignElement | undefined {
  if (!testID?.startsWith(DESIGN_EL_PREFIX)) return undefined;
  const name = testID.slice(DESIGN_EL_PREFIX.length);
  if (isDesignElement(name)) return name;
  throw new Error(
    `testID "${testID}" carries the reserved ${DESIGN_EL_PREFIX} prefix but "${name}" is not a DesignElement — ` +
      'stamp it through designEl() so the type catches it',
  );
}
