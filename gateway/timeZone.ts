/* The services write the buildings' time, on whatever machine the gateway runs. Whoever needs it imports this first. */
process.env.TZ = 'Asia/Shanghai'
