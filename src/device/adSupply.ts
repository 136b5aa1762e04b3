/** What the demonstration network has to give. */
export type AdSupply = 'none' | 'ads' | 'slow' | 'noFill' | 'failing';

export function adSupply(): AdSupply {
  return 'ads';
}
