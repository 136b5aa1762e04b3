export const servedBy: string | undefined = window.location.origin;
