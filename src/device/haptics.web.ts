import type { HapticKind } from './haptics';

export function haptic(_kind: HapticKind): void {}
