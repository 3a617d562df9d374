/*
 * Fails when the package name in the build configuration and `applicationId` drift apart.
 */
import { applicationId } from './config';

test('the application is built with the id by which the store and the short links know it', () => {
  const { android } = require('../../app.config') as { android: { package: string } };
  expect(android.package).toBe(applicationId);
});
