import { AppError } from '@/domain';
import { failure } from './http';

export type Fault = {
  /**
   * The status to answer with, or what becomes of the connection: it hangs, it drops, or it
   * drops only after the work was done, so that just the answer is lost.
   */
  outcome: number | 'hang' | 'drop' | 'drop-response';
  /** How many requests it strikes: one, unless told otherwise. */
  times?: number;
  /** Strikes only the requests that match, each written as "GET current-accounts?page=1". */
  on?: RegExp;
};

/** Ends only when the caller gives up. */
const neverAnswered = ({ signal }: Request) =>
  new Promise<never>((_, reject) => {
    const giveUp = () => reject(signal.reason);
    if (signal.aborted) giveUp();
    signal.addEventListener('abort', giveUp);
  });

/** The faults that a test has switched on. The first that fits strikes. */
export class Faults {
  private readonly faults = new Set<{ fault: Fault; left: number }>();

  /** Answers how to switch it off again. */
  add(fault: Fault): () => void {
    const entry = { fault, left: fault.times ?? 1 };
    this.faults.add(entry);
    return () => this.faults.delete(entry);
  }

  async intercept(request: Request, name: string, work: () => Promise<Response>): Promise<Response> {
    const outcome = this.next(name);
    if (outcome === undefined) return work();
    if (outcome === 'hang') return neverAnswered(request);
    if (typeof outcome === 'number') {
      return failure(new AppError('SERVICE_UNAVAILABLE', 'Hizmet şu anda yanıt veremiyor.', outcome));
    }
    if (outcome === 'drop-response') await work();
    throw new TypeError('The connection was lost.');
  }

  private next(name: string): Fault['outcome'] | undefined {
    const entry = [...this.faults].find(({ fault }) => !fault.on || fault.on.test(name));
    if (!entry) return undefined;
    entry.left -= 1;
    if (entry.left <= 0) this.faults.delete(entry);
    return entry.fault.outcome;
  }
}
