import { describePart } from './describe-part';

describePart('production');
