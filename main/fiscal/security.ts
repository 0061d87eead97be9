import { isIP } from 'node:net'
import type { FiscalRegisterSetting } from '@bridge/fiscal'
import { INFRASTRUCTURE_PORTS } from '../infrastructurePorts'
import { embeddedIpv4, isInSubnet, parseIpv4, parseIpv6 } from '../ipAddress'
import { untrusted } from '../untrusted'

/**
 * The page names the register to which the host connects and sends bytes, so these checks run before any socket opens.
 * Most makers' ports aren't known for certain: only addresses and ports that can't be a register's are refused.
 */

type ValidationResult = { ok: true } | { ok: false; error: string }

const OK: ValidationResult = { ok: true }
const refused = (error: string): ValidationResult => ({ ok: false, error })

const FISCAL_MIN_PORT = 1024

/** Unspecified, link-local with the cloud's metadata services, multicast and reserved. */
const BLOCKED_SUBNETS = ['0.0.0.0/8', '169.254.0.0/16', '224.0.0.0/3', '::/128', 'fe80::/10', 'ff00::/8']

function isBlockedAddress(literal: string) {
  // The zone after % only names a network card of this computer: the address is the part before it.
  const [text = ''] = literal.split('%')
  const address = parseIpv4(text) ?? parseIpv6(text)
  return !address || isInSubnet(embeddedIpv4(address)?.address ?? address, ...BLOCKED_SUBNETS)
}

export function validateNetworkEndpoint(address: string, port: number): ValidationResult {
  const literal = address.trim()
  if (!literal) return refused('IP adresi tanımlı değil (entegre/ağ modu için zorunlu).')
  if (!isIP(literal)) return refused('Geçerli bir IP adresi değil (DNS/hostname desteklenmiyor).')
  if (isBlockedAddress(literal)) return refused('İzin verilmeyen IP aralığı (link-local / metadata).')
  if (!Number.isInteger(port) || port < 1 || port > 65535) return refused('Geçersiz port (1-65535 aralığında olmalı).')
  if (port < FISCAL_MIN_PORT || INFRASTRUCTURE_PORTS.includes(port))
    return refused(
      'İzin verilmeyen port (1024-65535 aralığında, veritabanı/uzak yönetim portu olmayan bir port girin).',
    )
  return OK
}

export function validateSerialPort(name: string): ValidationResult {
  const port = name.trim()
  if (!port) return refused('Seri port tanımlı değil.')
  const isPort = /^COM\d{1,3}$/i.test(port) || (/^\/dev\/[\w./-]+$/.test(port) && !port.includes('..'))
  return isPort ? OK : refused('Geçersiz seri port adı (örn. COM3 veya /dev/ttyUSB0).')
}

/** Checks the fields that every register needs, however it is connected. */
export function validateConfigShape(config: unknown): ValidationResult {
  if (typeof config !== 'object' || config === null) return refused('Geçersiz cihaz konfigürasyonu.')
  const { brand, connectionType } = untrusted<FiscalRegisterSetting>(config)
  if (typeof brand !== 'string' || !brand.trim()) return refused('Marka belirtilmedi.')
  return Number.isInteger(connectionType) ? OK : refused('Geçersiz bağlantı tipi.')
}
