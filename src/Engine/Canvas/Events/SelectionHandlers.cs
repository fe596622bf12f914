namespace Skelmoor.Engine;

/// <summary>Hears that the object gets the keys from now on.</summary>
public interface ISelectHandler
{
    void OnSelect(EventData data);
}

public interface IDeselectHandler
{
    void OnDeselect(EventData data);
}

/// <summary>Is called once a frame while the object gets the keys.</summary>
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

/// <summary>Comes with an arrow key, which wants to go on from the selected object.</summary>
public sealed class MoveData(Vector2 direction) : EventData
{
    /// <summary>One step to the left, right, up or down.</summary>
    public Vector2 Direction => direction;
}
