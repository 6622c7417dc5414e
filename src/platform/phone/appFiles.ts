/** All files of the app are on board. */
export const loadFirstStyles = async () => {}
