import type { DeviceFacts } from './deviceFacts';

export const deviceFacts: DeviceFacts = {
  isDevice: true,
  modelName: 'Simulated phone',
  osName: 'Android',
  osVersion: '16',
};
