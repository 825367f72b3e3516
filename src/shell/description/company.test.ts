import { describePart } from './describe-part';

describePart('company');
