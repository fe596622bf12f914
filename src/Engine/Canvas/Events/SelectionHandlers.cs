namespace Skelmoor.Engine;

/// <summary>The object became the one that gets the keys.</summary>
public interface ISelectHandler
{
    void OnSelect(EventData data);
}

public interface IDeselectHandler
{
    void OnDeselect(EventData data);
}

/// <summary>Once a frame, for the selected object only.</summary>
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

/// <summary>An arrow key wants to go on from the selected object.</summary>
public sealed class MoveData(Vector2 direction) : EventData
{
    /// <summary>One step to the left, right, up or down.</summary>
    public Vector2 Direction => direction;
}
