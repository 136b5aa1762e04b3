/** A phone has every script on board. */
export {};
