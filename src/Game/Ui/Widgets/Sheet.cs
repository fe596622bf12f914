namespace Skelmoor;

/// <summary>Shrinks its object where there is less room than screens are drawn for. Nothing in it moves apart.</summary>
public sealed class Sheet : Component
{
    public static readonly Vector2 Size = new(640, 360);

    /// <summary>It grows too, as a picture does that fills the screen behind it.</summary>
    public bool Grows { get; init; }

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

    /// <summary>To be called when the parent gets another size while the screen keeps its own.</summary>
    public void Fit()
    {
        var share = Object.Parent!.Rect!.Size / Size;
        float fitting = Math.Min(share.X, share.Y);
        Object.Scale = new Vector2(Grows ? fitting : Math.Min(1, fitting));
    }
}
