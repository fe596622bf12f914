namespace Skelmoor.Engine;

/// <summary>Called when the object gets the keyboard focus.</summary>
public interface ISelectHandler
{
    void OnSelect(EventData data);
}

public interface IDeselectHandler
{
    void OnDeselect(EventData data);
}

/// <summary>Called once per frame while the object has the keyboard focus.</summary>
public interface IUpdateSelectedHandler
{
    void OnUpdateSelected(EventData data);
}

public interface IMoveHandler
{
    void OnMove(MoveData data);
}

public interface ISubmitHandler
{
    void OnSubmit(EventData data);
}

public interface ICancelHandler
{
    void OnCancel(EventData data);
}

/// <summary>Sent when an arrow key should move the selection.</summary>
public sealed class MoveData(Vector2 direction) : EventData
{
    /// <summary>A unit vector to the left, right, up or down.</summary>
    public Vector2 Direction => direction;
}
