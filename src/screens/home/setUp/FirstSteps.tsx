/*
 * Loads the state of the first steps each time the home screen gains focus, and shows from it the
 * next task, the survey, both or nothing. The reply decides which cards are drawn, while the
 * status code goes to KeptPlace, which surrounds them.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';

import { getGettingStarted } from '@/api/setUp';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { themeColors } from '@/core/theme';

import { inTurn } from '../inTurn';
import { KeptPlace } from '../KeptPlace';
import { GettingStartedComponent } from './GettingStartedComponent';
import { NpsSurveyComponent } from './NpsSurveyComponent';

const CHECKLIST_HEIGHT = 196;

type Reply = Awaited<ReturnType<typeof getGettingStarted>>['data'];

/** For a new business its next task, for one that works the question how it likes the application. */
export function FirstSteps({ isFocused }: { isFocused: boolean }) {
  const [reply, setReply] = useState<Reply>();
  const [statusCode, setStatusCode] = useState<number>();
  const { ask } = useNewestReply();
  // An effect event, so the effect below can call it without naming it as a dependency and runs
  // only when the focus changes.
  const load = useEffectEvent(() =>
    ask(inTurn(getGettingStarted), (answer) => {
      // Only a 200 replaces the reply, so cards from an earlier load survive a failure. The status
      // code is stored either way, and is undefined when there is no answer.
      if (answer?.statusCode === 200) setReply(answer.data);
      setStatusCode(answer?.statusCode);
    }),
  );
  useEffect(() => {
    if (isFocused) void load();
  }, [isFocused]);

  const checklist = reply?.getting_started;
  // A checklist without completion shows no task, but null counts as 0 and does. At 99 the card is
  // still there, at 100 it goes.
  const hasTask = checklist?.completion !== undefined && (checklist.completion ?? 0) < 100;
  // Only a true counts; a missing or null value asks nothing.
  const asksForScore = reply?.nps_visibility === true;
  return (
    <KeptPlace
      name="first_steps"
      statusCode={statusCode}
      firstHeight={CHECKLIST_HEIGHT}
      style={styles.cards}
      emptyStyle={styles.empty}
    >
      {(hasTask || asksForScore) && (
        <>
          {hasTask && <GettingStartedComponent checklist={checklist} task_count={reply?.task_count ?? 0} isFocused={isFocused} />}
          {asksForScore && <NpsSurveyComponent nps={reply.nps} />}
        </>
      )}
    </KeptPlace>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 12, marginHorizontal: 16 },
  empty: { borderRadius: 12, backgroundColor: themeColors.light },
});
