using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>On a Mac, the window's view receives the clicks, and reports them here. The wheel is polled.</summary>
static unsafe partial class MouseEvents
{
    const string ViewClass = "GLFWContentView";

    /// <summary>The system's code for the types of a method that returns nothing and expects the view, its own name and an event.</summary>
    const string MethodType = "v@:@";

    /// <summary>The view's original methods.</summary>
    static delegate* unmanaged[Cdecl]<nint, nint, nint, void> moveMouse, pressMouse, releaseMouse;

    static void ListenToView()
    {
        nint view = GetClass(ViewClass);
        if (view == 0)
            return;

        moveMouse = GetMethod(view, MacWindow.GetSelector("mouseMoved:"));
        pressMouse = ReplaceMethod(view, "mouseDown:", &OnMouseDown);
        releaseMouse = ReplaceMethod(view, "mouseUp:", &OnMouseUp);
        IsListening = true;
    }

    /// <returns>the previous method</returns>
    static delegate* unmanaged[Cdecl]<nint, nint, nint, void> ReplaceMethod(
        nint view, string name, delegate* unmanaged[Cdecl]<nint, nint, nint, void> method)
    {
        nint selector = MacWindow.GetSelector(name);
        var previous = GetMethod(view, selector);
        _ = SetMethod(view, selector, method, MethodType);
        return previous;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnMouseDown(nint view, nint selector, nint viewEvent)
    {
        Add(MouseEvent.EventType.Press, view, selector, viewEvent);
        pressMouse(view, selector, viewEvent);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnMouseUp(nint view, nint selector, nint viewEvent)
    {
        Add(MouseEvent.EventType.Release, view, selector, viewEvent);
        releaseMouse(view, selector, viewEvent);
    }

    static void Add(MouseEvent.EventType kind, nint view, nint selector, nint viewEvent)
    {
        // While another window has the focus, the window library isn't told where the pointer is. So let it read that from the click.
        moveMouse(view, selector, viewEvent);
        lock (events)
            events.Add(new(kind, Raylib.GetMousePosition()));
    }

    [LibraryImport(MacWindow.Library, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetClass(string name);

    [LibraryImport(MacWindow.Library, EntryPoint = "class_getMethodImplementation")]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, nint, void> GetMethod(nint objectClass, nint selector);

    [LibraryImport(MacWindow.Library, EntryPoint = "class_replaceMethod", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint SetMethod(
        nint objectClass, nint selector, delegate* unmanaged[Cdecl]<nint, nint, nint, void> method, string type);
}
