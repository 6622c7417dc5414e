/** Nothing to load: all files are part of the installed app. */
export const loadFirstStyles = async () => {}
