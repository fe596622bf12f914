namespace Skelmoor;

/// <summary>Shrinks its object on canvases that are smaller than the one for which screens are drawn. Nothing in it moves apart.</summary>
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

    void Fit() =>
        Object.Scale = new Vector2(Math.Min(1, Math.Min(ScreenUtils.GetHUDWidth() / Size.X, ScreenUtils.GetHUDHeight() / Size.Y)));
}
