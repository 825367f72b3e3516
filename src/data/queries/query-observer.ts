import { createEmitter } from '@/lib';
import { onResume } from '../offline/connectivity';
import { type About, addShownAnswer, type ShownAnswer } from './decisions';
import { beginReadingAgain, isWithin, nextMoment, onQueriesInvalidated } from './query-cache';

/**
 * What a mounted list or record has in common, whatever it reads: a state that its screen
 * follows, loads of which only the latest counts, and the moments at which it loads again.
 */
export abstract class QueryObserver<State> implements ShownAnswer {
  private readonly changed = createEmitter();
  private latestLoad = 0;
  /** When what is shown was asked for. */
  private readAt = nextMoment();
  inFront = true;
  private outdated = false;
  /** Nobody waits for a reader that leaves the screen. */
  private endReadingAgain = () => {};
  private resumed = false;

  constructor(
    /** What is read; null reads nothing. */
    readonly key: string | null,
    private state: State,
  ) {}

  readonly subscribe = this.changed.subscribe;
  readonly getState = () => this.state;

  protected update(change: Partial<State>): void {
    this.state = { ...this.state, ...change };
    this.changed.emit();
  }

  /** Marks the start of a load; the answer tells whether it is still the latest one. */
  protected beginLoad(): () => boolean {
    const load = nextMoment();
    this.latestLoad = load;
    return () => load === this.latestLoad;
  }

  /** Shows what the latest load has brought. */
  protected show(change: Partial<State>): void {
    this.readAt = this.latestLoad;
    this.update(change);
  }

  protected abstract getAnswer(): unknown;

  get shown() {
    return { answer: this.getAnswer(), readAt: this.readAt };
  }

  abstract readAgain(about: About): ReturnType<ShownAnswer['readAgain']>;

  protected abstract resume(): void;
  /** Whether a write has said what is read now: that shows at once, also below another screen. */
  protected isAnswered(): boolean {
    return false;
  }
  /** Loads again because a write has changed what is read. */
  protected abstract reloadAfterWrite(): Promise<void>;

  /** Follows resumes and writes until the returned function is called. */
  readonly watch = (): (() => void) => {
    const { key } = this;
    if (key === null) return () => {};
    const stopResume = onResume(() => {
      this.resumed = true;
      this.catchUp();
    });
    const stopInvalidation = onQueriesInvalidated((prefixes) => {
      if (!isWithin(key, prefixes)) return;
      this.outdated = true;
      this.catchUp();
    });
    const stopShowing = addShownAnswer(this);
    return () => {
      stopShowing();
      stopResume();
      stopInvalidation();
      this.endReadingAgain();
      this.beginLoad();
    };
  };

  setInFront(inFront: boolean): void {
    this.inFront = inFront;
    if (!inFront) this.endReadingAgain();
    this.catchUp();
  }

  private catchUp(): void {
    const { outdated, resumed } = this;
    if (outdated && (this.inFront || this.isAnswered())) {
      this.outdated = false;
      this.endReadingAgain();
      if (this.inFront) this.endReadingAgain = beginReadingAgain();
      this.reloadAfterWrite().finally(this.endReadingAgain);
    }
    if (resumed && this.inFront) {
      this.resumed = false;
      if (!outdated) this.resume();
    }
  }
}
