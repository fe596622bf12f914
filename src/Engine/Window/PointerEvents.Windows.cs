/*
 * Puts Receive in front of the window's own procedure, so that presses and releases of the left
 * button are queued in the shared list until TakeInto collects them. Listen calls
 * ListenToMessages, which needs an open window. The wheel isn't read here, so IsWheelHeard stays
 * false.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>On Windows the messages to the window say what the button did.</summary>
static unsafe partial class PointerEvents
{
    const int WindowProcedure = -4;
    const uint ButtonDownMessage = 0x201;
    const uint ButtonUpMessage = 0x202;
    const uint SessionEndMessage = 0x16;

    static nint usualProcedure;

    static void ListenToMessages()
    {
        // A pointer to a static method, unlike a delegate, needn't be kept alive for the garbage
        // collector.
        delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint> procedure = &Receive;
        usualProcedure = SetWindowLong((nint)Raylib.GetWindowHandle(), WindowProcedure, (nint)procedure);
        // The system returns the replaced procedure, or 0 if the call failed; then polling must
        // do.
        AreHeard = usualProcedure != 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    static nint Receive(nint window, uint message, nint keys, nint place)
    {
        if (message is ButtonDownMessage or ButtonUpMessage)
        {
            // The casts to short keep the sign: 0x0010FFFF gives x = -1 and y = 16.
            var at = new Vector2((short)place, (short)(place >> 16));
            lock (events)
                events.Add(new PointerEvent(message == ButtonDownMessage ? PointerEvent.Of.Press : PointerEvent.Of.Release, at));
        }
        // others may still have kept him in, which the first value tells
        if (message == SessionEndMessage && keys != 0)
            Window.EndNow();
        // Button messages are passed on as well, so the window library's polled state still
        // follows them.
        return CallWindowProcedure(usualProcedure, window, message, keys, place);
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLong(nint window, int index, nint value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProcedure(nint procedure, nint window, uint message, nint keys, nint place);
}
