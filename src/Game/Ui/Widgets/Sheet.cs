namespace Skelmoor;

/// <summary>Scales its object as a whole to fit the available space.</summary>
public sealed class Sheet : Component
{
    public static readonly Vector2 Size = new(640, 360);

    protected override void OnCreate()
    {
        Fit();
        if (Game.Instance.Exists())
            Game.Instance.ScreenResizeCompleted += Fit;
    }

    protected override void OnDestroy()
    {
        if (Game.Instance.Exists())
            Game.Instance.ScreenResizeCompleted -= Fit;
    }

    /// <summary>Fits the sheet again, after the parent's size has changed but the screen's hasn't.</summary>
    public void Fit()
    {
        var scale = Object.Parent.Rect.Size / Size;
        Object.Scale = new Vector2(Math.Min(scale.X, scale.Y));
    }
}
