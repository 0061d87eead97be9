/** The script's exit status when the printer may have got the job: it must not be printed again automatically. */
export const UNCERTAIN_EXIT_STATUS = 3

export const PRINTER_NAME_VARIABLE = 'KRVT_PRINTER_NAME'

/**
 * Writes bytes into a Windows printer's queue past its driver. The printer's name comes in an environment variable and
 * the bytes as base64 on standard input: nothing of a job ever becomes part of this text. PowerShell may have read the
 * input as its own pipeline's before the script asks for it, hence the two sources.
 */
export const POWERSHELL_RAW_PRINT_SCRIPT = `
$ErrorActionPreference = 'Stop'
$name = $env:${PRINTER_NAME_VARIABLE}
if (-not $name) { [Console]::Error.WriteLine('printer-name-missing'); exit 2 }
$text = ((-join $input) + [Console]::In.ReadToEnd()).Trim()
if (-not $text) { [Console]::Error.WriteLine('job-missing'); exit 2 }
$bytes = [Convert]::FromBase64String($text)
Add-Type -TypeDefinition @'
using System;
using System.Runtime.InteropServices;

public static class KrvtRawPrinter
{
    [StructLayout(LayoutKind.Sequential, CharSet = CharSet.Unicode)]
    private struct DOCINFO
    {
        public string pDocName;
        public string pOutputFile;
        public string pDataType;
    }

    [DllImport("winspool.drv", EntryPoint = "OpenPrinterW", CharSet = CharSet.Unicode, SetLastError = true)]
    private static extern bool OpenPrinter(string name, out IntPtr printer, IntPtr defaults);
    [DllImport("winspool.drv", SetLastError = true)]
    private static extern bool ClosePrinter(IntPtr printer);
    [DllImport("winspool.drv", EntryPoint = "StartDocPrinterW", CharSet = CharSet.Unicode, SetLastError = true)]
    private static extern int StartDocPrinter(IntPtr printer, int level, ref DOCINFO document);
    [DllImport("winspool.drv", SetLastError = true)]
    private static extern bool EndDocPrinter(IntPtr printer);
    [DllImport("winspool.drv", SetLastError = true)]
    private static extern bool StartPagePrinter(IntPtr printer);
    [DllImport("winspool.drv", SetLastError = true)]
    private static extern bool EndPagePrinter(IntPtr printer);
    [DllImport("winspool.drv", SetLastError = true)]
    private static extern bool WritePrinter(IntPtr printer, byte[] bytes, int count, out int written);

    [DllImport("winspool.drv", EntryPoint = "GetPrinterDriverW", SetLastError = true)]
    private static extern bool GetPrinterDriver(IntPtr printer, IntPtr system, int level, byte[] driver, int size, out int needed);

    private const int PRINTER_DRIVER_XPS = 2;

    // A driver that is based on XPS prints nothing of a RAW job, and reports no error.
    private static string DataType(IntPtr printer)
    {
        int size;
        GetPrinterDriver(printer, IntPtr.Zero, 8, null, 0, out size);
        var driver = new byte[size];
        if (!GetPrinterDriver(printer, IntPtr.Zero, 8, driver, size, out size)) return "RAW";
        // Where DRIVER_INFO_8 holds the attributes, in a process of 64 or 32 bits.
        int attributes = BitConverter.ToInt32(driver, IntPtr.Size == 8 ? 168 : 96);
        return (attributes & PRINTER_DRIVER_XPS) != 0 ? "XPS_PASS" : "RAW";
    }

    // False: some bytes may have reached the printer, but not all.
    public static bool Print(string name, byte[] bytes)
    {
        IntPtr printer;
        if (!OpenPrinter(name, out printer, IntPtr.Zero)) throw new Exception("printer-open-failed");
        try
        {
            var document = new DOCINFO { pDocName = "Korvanta Fis", pDataType = DataType(printer) };
            if (StartDocPrinter(printer, 1, ref document) == 0) throw new Exception("startdoc-failed");
            try
            {
                if (!StartPagePrinter(printer)) throw new Exception("startpage-failed");
                int written;
                if (!WritePrinter(printer, bytes, bytes.Length, out written) || written != bytes.Length) return false;
                EndPagePrinter(printer);
                return true;
            }
            finally { EndDocPrinter(printer); }
        }
        finally { ClosePrinter(printer); }
    }
}
'@
if (-not [KrvtRawPrinter]::Print($name, $bytes)) { [Console]::Error.WriteLine('write-failed'); exit ${UNCERTAIN_EXIT_STATUS} }
`
