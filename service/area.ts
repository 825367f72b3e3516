import type { CompanyModuleKey } from '@/domain';
import type { HistoryEvent } from './history';
import type { Route } from './route';

/** One subject of the service, such as the stock or the people who work in a company. */
export type Area<Records extends object = object> = {
  routes: readonly Route[];
  /** The module that the area is. Companies that have switched it off are refused. */
  module?: CompanyModuleKey;
  /** What the area keeps of each company, empty at first. */
  records?: new () => Records;
  /** How the records of the first companies came about: a furniture maker and its design studio. */
  history?: { furniture?: readonly HistoryEvent[]; design?: readonly HistoryEvent[] };
};
