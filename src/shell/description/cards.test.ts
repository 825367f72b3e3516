import { describePart } from './describe-part';

describePart('cards');
