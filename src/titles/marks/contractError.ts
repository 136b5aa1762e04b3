export const LIBRARY_CONTRACT_ERROR_NAME = 'LibraryContractError';

/** For a request that the backend would refuse whole: it is never sent. The message is for the log. */
export function libraryContractError(message: string): Error {
  const error = new Error(message);
  error.name = LIBRARY_CONTRACT_ERROR_NAME;
  return error;
}
