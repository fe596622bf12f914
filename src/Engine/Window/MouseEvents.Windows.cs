using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>On Windows, mouse events and the logout are received as messages to the window.</summary>
static unsafe partial class MouseEvents
{
    // Numbers of the system's interface: an attribute of a window, four messages, and the turn of the wheel that counts as a step.
    const int WindowProcedure = -4;
    const uint ButtonDownMessage = 0x201;
    const uint ButtonUpMessage = 0x202;
    const uint WheelMessage = 0x20A;
    const uint SessionEndMessage = 0x16;
    const float WheelStep = 120;

    static nint defaultProcedure;

    static void ListenToMessages()
    {
        delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint> procedure = &Receive;
        defaultProcedure = SetWindowLong((nint)Raylib.GetWindowHandle(), WindowProcedure, (nint)procedure);
        IsListening = defaultProcedure != 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    static nint Receive(nint window, uint message, nint wParam, nint lParam)
    {
        if (ReadMessage(message, wParam, lParam) is { } mouseEvent)
        {
            lock (events)
                events.Add(mouseEvent);
        }

        // wParam is 0 if another program has cancelled the logout.
        if (message == SessionEndMessage && wParam != 0)
            Window.ExitNow();

        return CallWindowProcedure(defaultProcedure, window, message, wParam, lParam);
    }

    /// <returns>null if the message isn't about the left button or the wheel</returns>
    internal static MouseEvent? ReadMessage(uint message, nint wParam, nint lParam)
    {
        // The position is packed: x and y in 16 bits each.
        var position = new Vector2((short)lParam, (short)(lParam >> 16));
        // The upper 16 bits are how far the wheel was turned.
        float steps = (short)(wParam >> 16) / WheelStep;
        return message switch
        {
            ButtonDownMessage => new(MouseEvent.EventType.Press, position),
            ButtonUpMessage => new(MouseEvent.EventType.Release, position),
            WheelMessage => new(MouseEvent.EventType.Wheel, WheelSteps: steps),
            _ => null,
        };
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLong(nint window, int index, nint value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProcedure(nint procedure, nint window, uint message, nint wParam, nint lParam);
}
