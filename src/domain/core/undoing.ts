import type { DecimalString } from './common';
import type { NamedRecord } from './named-records';

/** What undoing a record comes to, as the record and the stock stand. */
export type Undoing = {
  /** Why the service refuses it for now, and the record that stands in the way, if one does. */
  obstacle?: { reason: string; record?: NamedRecord };
  /** What is booked back, where that differs between records of one kind. */
  effects?: UndoneEffect[];
  /** The records that are cancelled with it. */
  cancelled?: NamedRecord[];
  /** Those that can be changed again, as it has closed them. */
  reopened?: NamedRecord[];
  /** Those that have come of it and stay. */
  kept?: NamedRecord[];
  /** What was collected or paid for it and stays, to the credit of one side of a current account. */
  keptMoney?: KeptMoney;
  /** Goods of which there would be less than nothing, and how much that is. */
  shortages?: { productName: string; quantity: string }[];
};

export type KeptMoney = {
  amount: DecimalString;
  currency: string;
  isCollected: boolean;
  currentAccount: { id: string; name: string };
};

export type UndoneEffect = 'STOCK' | 'ACCOUNT' | 'CASH';
