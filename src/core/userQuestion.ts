import { useSyncExternalStore } from 'react';

type Question = { title: string; text: string; left: string; right: string };
export type Answer = 'left' | 'right' | undefined;

let open: (Question & { answer: (answer: Answer) => void }) | undefined;
const listeners = new Set<() => void>();

function show(question: typeof open) {
  open = question;
  listeners.forEach((listener) => listener());
}

/** Asks over whatever is on the screen; closed without an answer it is undefined. */
export const askUser = (question: Question) =>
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

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const useUserQuestion = () => useSyncExternalStore(subscribe, () => open);
