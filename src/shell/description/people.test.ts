import { describePart } from './describe-part';

describePart('people');
