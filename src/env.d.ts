interface ImportMetaEnv {
  /** Version of three numbers. */
  readonly VITE_VERSION?: string
  /** Version, build number, commit and build time. */
  readonly VITE_LONG_VERSION?: string
  /** Takes the place of the stage's version file. */
  readonly VITE_VERSION_FILE?: string
  /** The last characters of each script and style sheet in a build. */
  readonly VITE_FILE_END: string
  /** "true" turns monitoring on in stage "dev". */
  readonly VITE_ARMS_STARTED?: string
}
