// A phone runs the application once. A browser can have it open in several tabs.
export const tellOtherTabs = (_topic: string, _content?: unknown) => {};

export const onToldByOtherTab = <Content>(_topic: string, _listener: (content: Content) => unknown) => {};

export const takeTurn = async (_giveUp: () => Promise<void>) => {};

export const startTabAgain = () => {};
