import { useSyncExternalStore } from 'react';

import { changeReportStar, type ReportDescriptor } from '@/api/reports';
import { showFailure, useSuccess } from '@/core/messages';
import { store } from '@/store';

type Press = { isStarred: boolean; isAnswered: boolean };

/**
 * Stars that were pressed since the catalogue was read. Catalogue, filter screen and view each hold a descriptor of
 * their own, and all of them look here first, so that they show the same star.
 */
let presses: ReadonlyMap<string, Press> = new Map();
const listeners = new Set<() => void>();

const keyOf = ({ report_id }: ReportDescriptor) => `${store.getState().business.business.business_id}/${report_id}`;

function change(edit: (next: Map<string, Press>) => void) {
  const next = new Map(presses);
  edit(next);
  presses = next;
  for (const tell of listeners) tell();
}

const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/** Tells of any report whether it shows a star. */
export function useStars() {
  const current = useSyncExternalStore(subscribe, () => presses);
  return (report: ReportDescriptor) => current.get(keyOf(report))?.isStarred ?? report.is_starred_report === true;
}

/** Call it before the catalogue is read, and its result with the catalogue: that one then knows better. */
export function startReading() {
  const known = [...presses].filter(([, { isAnswered }]) => isAnswered);
  return () =>
    change((next) => {
      for (const [key, press] of known) if (next.get(key) === press) next.delete(key);
    });
}

/**
 * Stars a report or takes its star. It shows at once and goes back when the back end refuses; meanwhile another press
 * does nothing, and the answer is false. What stands among the starred ones can only lose its star.
 */
export function usePressStar() {
  const showSuccess = useSuccess();
  return async (report: ReportDescriptor, isAmongStarred = false) => {
    const key = keyOf(report);
    if (presses.get(key)?.isAnswered === false) return false;
    const before = isAmongStarred || (presses.get(key)?.isStarred ?? report.is_starred_report === true);
    change((next) => next.set(key, { isStarred: !before, isAnswered: false }));
    const { statusCode, message } = await changeReportStar({ ...report, is_starred_report: before }, !before);
    const isDone = statusCode === 200;
    change((next) => next.set(key, { isStarred: isDone ? !before : before, isAnswered: true }));
    if (isDone) showSuccess(`Report ${before ? 'removed from' : 'added to'} favourites`);
    else showFailure(message || 'Something went wrong');
    return true;
  };
}
