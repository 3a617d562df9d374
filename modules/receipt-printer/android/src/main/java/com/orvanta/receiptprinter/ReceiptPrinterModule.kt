package com.orvanta.receiptprinter

import android.annotation.SuppressLint
import android.bluetooth.BluetoothClass
import android.bluetooth.BluetoothManager
import com.dantsu.escposprinter.EscPosPrinter
import com.dantsu.escposprinter.connection.bluetooth.BluetoothConnection
import com.dantsu.escposprinter.exceptions.EscPosConnectionException
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.util.Timer
import kotlin.concurrent.schedule
import kotlinx.coroutines.CoroutineScope
import kotlinx.coroutines.Dispatchers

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

    val printer = paired.firstNotNullOfOrNull {
      try {
        EscPosPrinter(BluetoothConnection(it), dpi, widthMm, charactersPerLine)
      } catch (_: EscPosConnectionException) {
        null
      }
    } ?: return "The receipt printer does not answer. See that it is on, close by, and not in use by another phone"

    // Without paper a printer takes nothing more, and says nothing: only the end of the connection ends that wait.
    val patience = Timer()
    patience.schedule(30_000L + 200L * payload.lines().size) { printer.disconnectPrinter() }
    return try {
      when {
        openDrawer -> printer.printFormattedTextAndOpenCashBox(payload, feedMm)
        cut -> printer.printFormattedTextAndCut(payload, feedMm)
        else -> printer.printFormattedText(payload, feedMm)
      }
      null
    } catch (_: EscPosConnectionException) {
      "The receipt was not printed to its end. See that the printer has paper, then print again"
    } finally {
      patience.cancel()
      printer.disconnectPrinter()
    }
  }
}
