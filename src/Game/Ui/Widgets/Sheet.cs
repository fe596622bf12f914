namespace Skelmoor;

/// <summary>Shrinks and grows its object with the room that there is, as one picture: nothing in it moves apart.</summary>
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

    /// <summary>Fits the sheet into its parent again, which has got another size while the screen kept its own.</summary>
    public void Fit()
    {
        var share = Object.Parent.Rect.Size / Size;
        Object.Scale = new Vector2(Math.Min(share.X, share.Y));
    }
}
