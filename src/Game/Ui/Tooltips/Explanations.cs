namespace Skelmoor;

/// <summary>Lets a word or a sign of the interface say what it means.</summary>
public static class Explanations
{
    /// <summary>Makes a tap on the sign open a balloon.</summary>
    /// <param name="text">what the balloon says; asked for at each tap</param>
    /// <param name="corner">the side of the balloon that has the arrow</param>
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
