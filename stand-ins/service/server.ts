/*
 * Starts one service and, once it is listening, prints its address and demo accounts as JSON.
 */
import { demoAccounts } from './demo/businesses'
import { listen, SERVICE_PORT } from './loopback'
import { createService } from './service'

const service = createService()
const { url } = await listen(service, Number(process.env.PORT ?? SERVICE_PORT))
console.log(JSON.stringify({ url, accounts: demoAccounts(service.demo) }))
