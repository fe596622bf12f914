namespace Skelmoor;

/// <summary>Adds explanations to words and icons of the interface.</summary>
public static class Tooltips
{
    /// <summary>Opens a balloon when the graphic is tapped.</summary>
    /// <param name="text">returns the balloon's text; called on each tap</param>
    /// <param name="corner">the side of the balloon that has the arrow</param>
    public static void AddTooltip(this Graphic graphic, Func<string> text, Corners.CornerType corner = Corners.CornerType.Bottom)
    {
        graphic.IsRaycastTarget = true;

        graphic.Object.Add(new Button
        {
            Clicked = () => MenuManager.Instance.Present<FullscreenBalloonMenu>(menu => menu.Init(text(), graphic.Object, corner)),
        });
        graphic.Object.Add<OnClickSound>();
    }
}
