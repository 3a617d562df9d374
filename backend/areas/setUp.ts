import { forBusiness, type Area } from '../endpoint.ts';
import { wholeNumber } from '../fields.ts';
import { Refusal } from '../reply.ts';
import { setUpTasks } from '../trade/setUp.ts';

export const setUp: Area = {
  'node app/business/account_setup': forBusiness({}, (_, { records, login }) => {
    const tasks = setUpTasks(records, login.business_id, login.business_user_role_id);
    return {
      setup_account_steps: tasks.map(({ title, body, action, link, is_complete }) => ({
        title,
        subtitle: body,
        is_complete,
        additional_action: action,
        deep_link: link,
      })),
      completed_step_count: tasks.filter(({ is_complete }) => is_complete).length,
      total_step_count: tasks.length,
    };
  }),

  'python mobileapp/getting_started': forBusiness({}, (_, { records, login }) => {
    const tasks = setUpTasks(records, login.business_id, login.business_user_role_id);
    const next = tasks.find(({ is_complete }) => !is_complete);
    const done = tasks.filter(({ is_complete }) => is_complete).length;
    const score = records.row<{ nps: number; is_of_today: boolean }>(
      `SELECT nps, given_on = date('now', '+5.5 hours') AS is_of_today FROM recommendation_scores WHERE business_user_id = ?`,
      login.business_user_id,
    );
    return {
      task_count: tasks.length,
      ...(next && {
        getting_started: {
          header: 'Getting Started',
          completion: Math.floor((100 * done) / tasks.length),
          body_header: next.title,
          body: next.body,
          button_text: next.action,
          app_deeplink: next.link,
        },
      }),
      // Only who works with it already can tell; the thanks stay for the rest of the day.
      nps_visibility: score ? score.is_of_today : !next,
      ...(score && { nps: score.nps }),
    };
  }),

  'python mobileapp/submit_nps_survey': forBusiness({ nps: wholeNumber }, ({ nps }, { records, login }) => {
    if (nps < 0 || nps > 10) throw new Refusal('nps must be a number from 0 to 10');
    records.run(
      `INSERT OR REPLACE INTO recommendation_scores (business_user_id, nps) VALUES (?, ?)`,
      login.business_user_id,
      nps,
    );
    return {};
  }),
};
