import { phone } from './phone/phone';

export function adSupply() {
  return phone.get().adSupply;
}
