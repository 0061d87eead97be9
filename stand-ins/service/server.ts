import { demoAccounts } from './demo/businesses'
import { listen } from './loopback'
import { createService } from './service'

const service = createService()
const { url } = await listen(service, Number(process.env.PORT ?? 5080))
console.log(JSON.stringify({ url, accounts: demoAccounts(service.demo) }))
