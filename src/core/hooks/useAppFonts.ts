/** The build puts the faces into the phone's application, where they are there from the start. */
export const useAppFonts = () => true;
