/** No push message reaches the browser, so nothing is ever shown there, pressed or dismissed. */

export const EventType = { DISMISSED: 0, PRESS: 1, ACTION_PRESS: 2, DELIVERED: 3, APP_BLOCKED: 4 };

export const onBackgroundEvent = () => {};
export const onForegroundEvent = () => () => {};

export const openChannel = async () => '';
export const createChannels = async () => {};
export const displayNotification = async () => '';
export const cancelNotification = async () => {};

export const getPushToken = async () => '';
export const onBackgroundMessage = () => {};
export const onForegroundMessage = () => {};
export const onTrayPushOpened = () => () => {};
