namespace Skelmoor.Engine;

/// <summary>A component that is called once per frame. During a pause, <see cref="Clock.DeltaTime"/> is 0.</summary>
public interface IFrameHandler
{
    void OnFrame();
}

/// <summary>A component that is called sixty times per second of game time. Everything that affects a fight happens here.</summary>
public interface IFixedStepHandler
{
    void OnFixedStep();
}

/// <summary>A component that is called after all other work of a frame, before layout and drawing.</summary>
public interface ILateFrameHandler
{
    void OnLateFrame();
}

/// <summary>The components to call for each hook, in the order in which they first ran.</summary>
static class Hooks
{
    public static readonly CallList<IFixedStepHandler> FixedSteps = new(it => it.OnFixedStep());
    public static readonly CallList<IFrameHandler> Frames = new(it => it.OnFrame());
    public static readonly CallList<ILateFrameHandler> LateFrames = new(it => it.OnLateFrame());

    public static void Register(Component component)
    {
        if (component is IFixedStepHandler step)
            FixedSteps.Add(component, step);
        if (component is IFrameHandler frame)
            Frames.Add(component, frame);
        if (component is ILateFrameHandler late)
            LateFrames.Add(component, late);

        component.OnRegister();
    }

    public static void Clear()
    {
        FixedSteps.Clear();
        Frames.Clear();
        LateFrames.Clear();
    }
}
