// @ts-check
import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import prettier from 'eslint-config-prettier'
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript'
import importX from 'eslint-plugin-import-x'
import vue from 'eslint-plugin-vue'
import { defineConfig, globalIgnores } from 'eslint/config'
import tseslint from 'typescript-eslint'

/** The folders of `src`, lowest layer first. A module imports only from its own layer and lower ones. */
const LAYERS = [
  ['platform'],
  ['environment', 'constants'],
  ['lang'],
  ['utils', 'lib'],
  ['store'],
  ['apis'],
  ['app'],
  ['components'],
  ['pages'],
]

/** The same for the folders of `src/app`. */
const APP_FOLDERS = [
  'texts',
  'reports',
  'user',
  'gate',
  'site',
  'routing',
  'device',
  'features',
  'payment',
  'session',
  'page',
  'project',
]

/**
 * @param {string} place
 * @param {string[][]} layers
 */
const oneWay = (place, layers) =>
  layers.flatMap((layer, index) =>
    layer.map((folder) => ({
      target: `${place}/${folder}`,
      from: layers
        .slice(index + 1)
        .flat()
        .map((higher) => `${place}/${higher}`),
      message: 'Imports point one way: this module lies in a higher layer.',
    })),
  )

const layerRules = [
  ...oneWay('./src', LAYERS),
  ...oneWay(
    './src/app',
    APP_FOLDERS.map((folder) => [folder]),
  ),
].filter(({ from }) => from.length > 0)

/** The folders of `src/pages` don't import each other. What two of them need belongs in a lower layer. */
const subjectRules = readdirSync(new URL('src/pages', import.meta.url), { withFileTypes: true })
  .filter((entry) => entry.isDirectory())
  .map(({ name }) => ({
    target: `./src/pages/${name}`,
    from: './src/pages',
    except: [`./${name}`],
    message: 'Another subject: shared rules belong to src/app, shared views to src/components.',
  }))

/** These calls take the phone's time. Its clock may be wrong, or in another time zone than the buildings. */
const phoneTime = ["CallExpression[callee.name='dayjs']", "NewExpression[callee.name='Date']"].map(
  (call) => ({
    selector: `${call}[arguments.length=0]`,
    message: "This is the phone's time. Take the time in China from @/utils/clock.",
  }),
)

export default defineConfig(
  globalIgnores(['dist', '.cache', 'public', 'android', 'ios']),
  tseslint.configs.strict,
  tseslint.configs.stylistic,
  vue.configs['flat/recommended'],
  {
    plugins: { 'import-x': importX },
    settings: {
      'import-x/resolver-next': [createTypeScriptImportResolver()],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'], 'vue-eslint-parser': ['.vue'] },
    },
    languageOptions: {
      parserOptions: { parser: tseslint.parser, extraFileExtensions: ['.vue'] },
    },
    rules: {
      // The TypeScript compiler checks this.
      'no-undef': 'off',
      'import-x/no-cycle': 'error',
      'import-x/no-restricted-paths': [
        'error',
        { basePath: fileURLToPath(new URL('.', import.meta.url)), zones: [...layerRules, ...subjectRules] },
      ],
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              group: ['@capacitor*/*', '@capawesome/*', '@aparajita/*', 'capacitor-*'],
              message: 'Only src/platform may import the packages for phones.',
            },
          ],
        },
      ],
      '@typescript-eslint/no-unused-vars': ['error', { ignoreRestSiblings: true }],
      '@typescript-eslint/no-non-null-assertion': 'off',
      '@typescript-eslint/no-empty-function': 'off',
      '@typescript-eslint/consistent-type-definitions': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
    },
  },
  { files: ['src/platform/**', 'capacitor.config.ts'], rules: { 'no-restricted-imports': 'off' } },
  {
    files: ['src/**'],
    rules: {
      'no-restricted-syntax': ['error', ...phoneTime],
      'vue/no-restricted-syntax': ['error', ...phoneTime],
    },
  },
  {
    files: ['src/pages/**', 'src/components/**'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          name: '@/platform/pages',
          importNames: ['pushPage', 'replacePage', 'showTab', 'relaunch'],
          message: 'Pages open one another by name, through @/app/navigation.',
        },
      ],
    },
  },
  prettier,
)
