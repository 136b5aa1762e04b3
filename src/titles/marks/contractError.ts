import type { CatalogRef } from '../../core/catalogRefs';

export const LIBRARY_CONTRACT_ERROR_NAME = 'LibraryContractError';

/** For a request that the backend would refuse whole: it is never sent. The message is for the log. */
export function libraryContractError(message: string): Error {
  const error = new Error(message);
  error.name = LIBRARY_CONTRACT_ERROR_NAME;
  return error;
}

/** One entry that the backend can't take costs the whole request. */
export function assertSendableIds(
  name: string,
  ids: readonly (CatalogRef | null | undefined)[],
  maxLength: number,
  outcome: string,
): void {
  for (const [index, id] of ids.entries()) {
    const length = id?.trim() ? id.length : 0;
    if (length > 0 && length <= maxLength) continue;
    const fault = length === 0 ? 'is blank' : `is ${length} chars, over the ${maxLength} limit`;
    throw libraryContractError(`${name}[${index}] ${fault} — the server rejects the whole ${outcome}`);
  }
}

/** Checks the two lists of a write that names many titles. */
export function assertSendableBulk(
  name: string,
  lists: { add: readonly CatalogRef[]; remove: readonly CatalogRef[] },
  { most, maxLength }: { most: number; maxLength: number },
): void {
  for (const [list, ids] of Object.entries(lists)) {
    if (ids.length > most) {
      throw libraryContractError(
        `${name}: ${list} has ${ids.length} ids, over the ${most} limit — the server rejects the whole request at binding`,
      );
    }
    assertSendableIds(`${name}: ${list}`, ids, maxLength, 'request');
  }
}
