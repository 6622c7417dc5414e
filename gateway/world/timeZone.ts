/*
 * The services write times in China's time zone, whatever machine the gateway runs on. Modules that need it import this
 * file first.
 */
process.env.TZ = 'Asia/Shanghai'
