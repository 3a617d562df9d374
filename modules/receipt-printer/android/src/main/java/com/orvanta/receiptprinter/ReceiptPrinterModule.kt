package com.orvanta.receiptprinter

import android.annotation.SuppressLint
import android.bluetooth.BluetoothClass
import android.bluetooth.BluetoothDevice
import android.bluetooth.BluetoothManager
import com.dantsu.escposprinter.EscPosPrinter
import com.dantsu.escposprinter.connection.bluetooth.BluetoothConnection
import com.dantsu.escposprinter.exceptions.EscPosConnectionException
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.Closeable
import java.util.Timer
import java.util.UUID
import kotlin.concurrent.schedule
import kotlinx.coroutines.CoroutineScope
import kotlinx.coroutines.Dispatchers

private val SERIAL_PORT = UUID.fromString("00001101-0000-1000-8000-00805F9B34FB")

/** What takes no room in a line of text: its side, how its letters look, and codes, which are printed as pictures. */
private val MARKUP = Regex("\\[[LCR]]|<(barcode|qrcode).*|<[^>]*>")

class ReceiptPrinterModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("ReceiptPrinter")

    // Not on the queue of all modules: a printer that is off keeps it waiting for seconds.
    AsyncFunction("print", ::printReceipt).runOnQueue(CoroutineScope(Dispatchers.IO))
  }

  /**
   * Gives null once the receipt is printed, else what its user can do. Without an address it takes the first paired printer
   * that answers. A second receipt waits for the one before.
   */
  @Synchronized
  @SuppressLint("MissingPermission") // The application has asked for it.
  private fun printReceipt(
    address: String,
    payload: String,
    cut: Boolean,
    openDrawer: Boolean,
    feedMm: Float,
    dpi: Int,
    widthMm: Float,
    charactersPerLine: Int
  ): String? {
    val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
    val bluetooth = context.getSystemService(BluetoothManager::class.java)?.adapter
    if (bluetooth?.isEnabled != true) return "Switch on Bluetooth, then print again"

    val paired = bluetooth.bondedDevices.filter {
      if (address.isEmpty()) it.bluetoothClass?.majorDeviceClass == BluetoothClass.Device.Major.IMAGING else it.address == address
    }
    if (paired.isEmpty()) return "No receipt printer is paired with this phone. Pair it in the phone's Bluetooth settings"

    // The library fills each line with blanks: where the roll has room for fewer, an empty line follows. Nobody says here how wide the
    // roll is, but the back end fits its lines to it. Printers leave its edges free, and codes are placed between them.
    val lines = payload.lines()
    val isNarrow = lines.all { it.replace(MARKUP, "").length <= 32 }
    val (printableMm, characters) = if (isNarrow) 48f to 32 else widthMm - 8 to charactersPerLine

    val (device, printer) = paired.firstNotNullOfOrNull {
      try {
        it to EscPosPrinter(BluetoothConnection(it), dpi, printableMm, characters)
      } catch (_: EscPosConnectionException) {
        null
      }
    } ?: return "The receipt printer does not answer. See that it is on, close by, and not in use by another phone"

    return try {
      within(30_000L + 200L * lines.size, { printer.disconnectPrinter() }) {
        val text = "$payload " // The library leaves out empty lines at the end, but not this one.
        when {
          openDrawer -> printer.printFormattedTextAndOpenCashBox(text, feedMm)
          cut -> printer.printFormattedTextAndCut(text, feedMm)
          else -> printer.printFormattedText(text, feedMm)
        }
        // All is sent, not printed, and some printers drop the rest as the connection closes. A slow one takes this long for a line.
        Thread.sleep(80L * lines.size)
      }
      if (isOutOfPaper(device)) {
        // It remembers what it was sent: printed again at once, the receipt would come out twice.
        "The printer is out of paper. Put in a new roll, and the receipt comes out by itself. Print again only if it does not"
      } else {
        null
      }
    } catch (_: EscPosConnectionException) {
      "The receipt was not printed to its end. See that the printer has paper, then print again"
    }
  }

  /**
   * Without paper a printer still takes a receipt, and tells of it only when asked. Many never answer, and some refuse another
   * connection so soon. So it is asked after the receipt, and whatever fails here counts as paper.
   */
  @SuppressLint("MissingPermission")
  private fun isOutOfPaper(device: BluetoothDevice) = try {
    val socket = device.createRfcommSocketToServiceRecord(SERIAL_PORT)
    within(3_000, socket) {
      socket.connect()
      socket.outputStream.write(byteArrayOf(0x10, 0x04, 0x04))
      socket.inputStream.read() in 0x60..0x7F // Bits 5 and 6 are those of the roll's end.
    }
  } catch (_: Exception) {
    false
  }

  /** Closes the connection at the end, or once the time is over: nothing else ends the wait for a printer that takes no more. */
  private fun <T> within(milliseconds: Long, connection: Closeable, act: () -> T): T {
    val patience = Timer()
    patience.schedule(milliseconds) { runCatching { connection.close() } }
    return try {
      connection.use { act() }
    } finally {
      patience.cancel()
    }
  }
}
