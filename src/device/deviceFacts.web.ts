import type { DeviceFacts } from './deviceFacts';
import { phone } from './phone/phone';

export const deviceFacts: DeviceFacts = {
  isDevice: true,
  modelName: 'Simulated phone',
  osName: 'Android',
  osVersion: '16',
  get totalMemory() {
    return (phone.get().lowMemory ? 2 : 8) * 1024 ** 3;
  },
};
