namespace Skelmoor.Engine;

/// <summary>Passes an event to a handler of its kind.</summary>
public delegate void EventFunction<in T>(T handler, EventData data);

/// <summary>One function per event kind, for <see cref="EventDispatcher"/>.</summary>
public static class EventKinds
{
    public static readonly EventFunction<IPointerDownHandler> PointerDown = (it, data) => it.OnPointerDown(data.As<PointerData>());
    public static readonly EventFunction<IPointerUpHandler> PointerUp = (it, data) => it.OnPointerUp(data.As<PointerData>());
    public static readonly EventFunction<IPointerClickHandler> PointerClick = (it, data) => it.OnPointerClick(data.As<PointerData>());
    public static readonly EventFunction<IPointerEnterHandler> PointerEnter = (it, data) => it.OnPointerEnter(data.As<PointerData>());
    public static readonly EventFunction<IPointerExitHandler> PointerExit = (it, data) => it.OnPointerExit(data.As<PointerData>());

    public static readonly EventFunction<IInitializePotentialDragHandler> InitializePotentialDrag =
        (it, data) => it.OnInitializePotentialDrag(data.As<PointerData>());
    public static readonly EventFunction<IBeginDragHandler> BeginDrag = (it, data) => it.OnBeginDrag(data.As<PointerData>());
    public static readonly EventFunction<IDragHandler> Drag = (it, data) => it.OnDrag(data.As<PointerData>());
    public static readonly EventFunction<IEndDragHandler> EndDrag = (it, data) => it.OnEndDrag(data.As<PointerData>());
    public static readonly EventFunction<IScrollHandler> Scroll = (it, data) => it.OnScroll(data.As<PointerData>());

    public static readonly EventFunction<ISelectHandler> Select = (it, data) => it.OnSelect(data);
    public static readonly EventFunction<IDeselectHandler> Deselect = (it, data) => it.OnDeselect(data);
    public static readonly EventFunction<IUpdateSelectedHandler> UpdateSelected = (it, data) => it.OnUpdateSelected(data);
    public static readonly EventFunction<IMoveHandler> Move = (it, data) => it.OnMove(data.As<MoveData>());
    public static readonly EventFunction<ISubmitHandler> Submit = (it, data) => it.OnSubmit(data);
    public static readonly EventFunction<ICancelHandler> Cancel = (it, data) => it.OnCancel(data);

    /// <summary>Casts the data to the type that this event kind expects; throws if it is another type.</summary>
    public static T As<T>(this EventData data) where T : EventData =>
        data as T ?? throw new ArgumentException($"This event needs {typeof(T).Name}, not {data.GetType().Name}.");
}
