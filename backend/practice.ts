/*
 * Lets tests steer the practice back end and look at what it was sent. `keep` collects requests,
 * `takePlan` hands out answers planned beforehand, and `answer` serves the tests' own commands,
 * which read or change these two lists. A plan has to be made before the request that it is for.
 */
import { boolean, filledText, nullable, number, optional, readFields, text, wholeNumber } from './fields.ts';
import type { Records } from './records.ts';
import { Reply } from './reply.ts';

const KEPT_REQUESTS = 2000;

/**
 * `statuscode` and `message` are optional, so a request can be kept without them.
 */
type Received = {
  back_end: string;
  path: string;
  body: Record<string, unknown>;
  idempotency_key?: string;
  statuscode?: number;
  message?: string;
};
type Plan = {
  path: string;
  statuscode?: number;
  message?: string;
  data: unknown;
  delay_ms: number;
  /** The connection breaks before anything is done. */
  is_broken: boolean;
  /** All is done, and only then does the connection break. */
  is_answer_lost: boolean;
  /**
   * How many requests the plan still serves. `takePlan` counts it down.
   */
  times: number;
};

/** What tests may ask of the practice back end beside its ordinary answers. */
export class Practice {
  #received: Received[] = [];
  #plans: Plan[] = [];
  readonly #records: Records;

  constructor(records: Records) {
    this.#records = records;
  }

  keep(received: Received) {
    // The newest stands last, and beyond 2000 the oldest is dropped.
    this.#received.push(received);
    if (this.#received.length > KEPT_REQUESTS) this.#received.shift();
  }

  /** The plan for this request, which is then used up. */
  takePlan(path: string): Plan | undefined {
    // Several plans for one path are used in the order in which they were made. One with `times` 2
    // is returned twice: the count goes to 1, then to 0, which removes it.
    const plan = this.#plans.find((candidate) => candidate.path === path);
    if (plan && --plan.times === 0) this.#plans.splice(this.#plans.indexOf(plan), 1);
    return plan;
  }

  answer(path: string, body: Record<string, unknown>): object {
    switch (path) {
      case 'next_reply': {
        const plan = readFields(
          {
            path: filledText,
            statuscode: optional(wholeNumber),
            message: optional(text),
            data: (value) => value,
            delay_ms: nullable(number),
            is_broken: nullable(boolean),
            is_answer_lost: nullable(boolean),
            times: nullable(wholeNumber),
          },
          body,
        );
        // A plan that names only a path answers once, without delay or a broken connection.
        this.#plans.push({
          ...plan,
          delay_ms: plan.delay_ms ?? 0,
          is_broken: plan.is_broken ?? false,
          is_answer_lost: plan.is_answer_lost ?? false,
          times: plan.times ?? 1,
        });
        return {};
      }
      case 'requests':
        return { requests: this.#received };
      case 'clear_requests':
        this.#received = [];
        return {};
      // Unlike `clear_requests`, this also drops the plans and starts the records afresh.
      case 'reset':
        this.#records.startAfresh();
        this.#received = [];
        this.#plans = [];
        return {};
      default:
        return new Reply(500, `There is no /practice/${path}`);
    }
  }
}
