/** What every request is answered with, always under HTTP status 200. */
export class Reply {
  readonly statuscode: number;
  readonly data: unknown;
  readonly message: string;

  constructor(statuscode: number, message: string, data?: unknown) {
    this.statuscode = statuscode;
    this.message = message;
    this.data = data;
  }
}

/** Thrown by a handler: nothing that the request changed so far is kept. */
export class Refusal extends Error {
  readonly reply: Reply;

  constructor(message: string, statuscode = 500, data?: unknown) {
    super(message);
    this.reply = new Reply(statuscode, message, data);
  }
}

/** Asks whether the user means what is doubtful, unless he has said so. His answer comes with the `as_read` of the question. */
export function refuseDoubts(
  doubts: string[],
  { overwrite_warning }: { overwrite_warning: boolean | null },
  message: string,
  as_read?: object,
) {
  if (doubts.length === 0 || overwrite_warning) return;
  throw new Refusal(message, 501, { warnings: doubts.map((warning) => ({ warning })), as_read });
}
