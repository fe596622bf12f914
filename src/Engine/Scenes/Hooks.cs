namespace Skelmoor.Engine;

/// <summary>Called once a frame, on scaled time.</summary>
public interface IFrame
{
    void OnFrame();
}

/// <summary>Called sixty times a second of game time: whatever decides a fight happens here.</summary>
public interface IFixedStep
{
    void OnFixedStep();
}

/// <summary>Called after all other work of a frame, before it is drawn.</summary>
public interface ILate
{
    void OnLate();
}

/// <summary>The components that want to be called, hook by hook, in the order in which they first ran.</summary>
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
