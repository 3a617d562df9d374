import { useSyncExternalStore } from 'react';

type Question = { title: string; text: string; left: string; right: string };
/** Rows to be read. Where he `mayGoOn`, the user says whether he does. */
type News = { title: string; rows: string[]; mayGoOn: boolean };
export type Answer = 'left' | 'right' | undefined;

let open: ((Question | News) & { answer: (answer: Answer) => void }) | undefined;
const listeners = new Set<() => void>();

function show(question: typeof open) {
  open = question;
  listeners.forEach((listener) => listener());
}

const ask = (question: Question | News) =>
  new Promise<Answer>((resolve) => {
    open?.answer(undefined);
    show({
      ...question,
      answer: (answer) => {
        show(undefined);
        resolve(answer);
      },
    });
  });

/** For whoever was asked and has gone. */
export const dropQuestion = () => open?.answer(undefined);

/** Asks over whatever is on the screen; closed without an answer it is undefined. */
export const askUser = (question: Question) => ask(question);

/** Lists what the user has to know. "right" where he may go on all the same, and says so; "left" if he wants to look at it. */
export const tellUser = (title: string, rows: string[], mayGoOn = false) => ask({ title, rows, mayGoOn });

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const useUserQuestion = () => useSyncExternalStore(subscribe, () => open);
