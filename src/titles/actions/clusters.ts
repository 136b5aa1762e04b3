/** Between the round controls of a title card. */
export const CLUSTER_GAP = 6;
