import { fetchAPI, type APIResponse } from '@/api/fetchAPI';

/** What a test file asks that begins with `jest.mock('@/api/fetchAPI')`. */
export const api = jest.mocked(fetchAPI);

export const reply = (statusCode: number, data: object = {}, message = '') => ({ statusCode, data, message }) as APIResponse<any>;

/** Answers these paths from now on, and fails all others. */
export const answer = (replies: Record<string, APIResponse<any>>) =>
  api.mockImplementation(async (path) => replies[path] ?? reply(500));

export const pathsAsked = () => api.mock.calls.map(([path]) => path);
