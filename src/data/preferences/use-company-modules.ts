import { type CompanyModules, DEFAULT_COMPANY_MODULES } from '@/domain';
import { useCompanyAppearance } from './appearance';

/** The switches as the service sends them: older records lack the later modules. */
export type ModuleSwitches = Readonly<Partial<CompanyModules>>;

/** Which modules the selected company has switched on: all of them until it has answered. */
export const useCompanyModules = (): ModuleSwitches =>
  useCompanyAppearance().data?.modules ?? DEFAULT_COMPANY_MODULES;
