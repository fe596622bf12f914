namespace Skelmoor.Engine;

/// <summary>A component that is called once per frame. During a pause, <see cref="Clock.Delta"/> is 0.</summary>
public interface IFrame
{
    void OnFrame();
}

/// <summary>A component that is called sixty times per second of game time. Everything that affects a fight happens here.</summary>
public interface IFixedStep
{
    void OnFixedStep();
}

/// <summary>A component that is called after all other work of a frame, before layout and drawing.</summary>
public interface ILate
{
    void OnLate();
}

/// <summary>The components to call for each hook, in the order in which they first ran.</summary>
static class Hooks
{
    public static readonly CallList<IFixedStep> FixedSteps = new(it => it.OnFixedStep());
    public static readonly CallList<IFrame> Frames = new(it => it.OnFrame());
    public static readonly CallList<ILate> Lates = new(it => it.OnLate());

    public static void Enlist(Component component)
    {
        if (component is IFixedStep step)
            FixedSteps.Add(component, step);
        if (component is IFrame frame)
            Frames.Add(component, frame);
        if (component is ILate late)
            Lates.Add(component, late);
        component.OnEnlist();
    }

    public static void Clear()
    {
        FixedSteps.Clear();
        Frames.Clear();
        Lates.Clear();
    }
}
