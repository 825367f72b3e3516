/** Addresses that links lead to already, while their screens are still to be written. */
export const TO_COME: readonly string[] = ['/finance/purchase-suggestions'];
