import { useEffect, useEffectEvent, useState } from 'react';

import { getGettingStarted } from '@/api/setUp';
import { useNewestReply } from '@/core/hooks/useNewestReply';

import { inTurn } from '../inTurn';
import { GettingStartedComponent } from './GettingStartedComponent';
import { NpsSurveyComponent } from './NpsSurveyComponent';

type Reply = Awaited<ReturnType<typeof getGettingStarted>>['data'];

/** For a new business its next task, for one that works the question how it likes the application. */
export function FirstSteps({ isFocused }: { isFocused: boolean }) {
  const [reply, setReply] = useState<Reply>();
  const { ask } = useNewestReply();
  const load = useEffectEvent(() =>
    ask(inTurn(getGettingStarted), (answer) => {
      if (answer?.statusCode === 200) setReply(answer.data);
    }),
  );
  useEffect(() => {
    if (isFocused) void load();
  }, [isFocused]);

  const checklist = reply?.getting_started;
  return (
    <>
      {checklist && checklist.completion !== undefined && (checklist.completion ?? 0) < 100 ? (
        <GettingStartedComponent checklist={checklist} task_count={reply.task_count ?? 0} isFocused={isFocused} />
      ) : null}
      {reply?.nps_visibility === true && <NpsSurveyComponent nps={reply.nps} />}
    </>
  );
}
