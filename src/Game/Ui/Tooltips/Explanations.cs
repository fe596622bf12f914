namespace Skelmoor;

/// <summary>Lets a word or a sign of the interface say what it means.</summary>
public static class Explanations
{
    /// <param name="text">asked for when somebody wants to know</param>
    /// <param name="corner">of the balloon, that points at the sign</param>
    public static void Explain(this Graphic sign, Func<string> text, Corners.CornerType corner = Corners.CornerType.Bottom)
    {
        sign.CatchesPointer = true;
        sign.Object.GetOrAdd<OnClickSound>();
        sign.Object.Add(new Button
        {
            Clicked = () => MenuManager.Instance.Present<FullscreenBalloonMenu>(menu => menu.Init(text(), sign.Object, corner)),
        });
    }
}
