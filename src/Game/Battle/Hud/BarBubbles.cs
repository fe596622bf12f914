namespace Skelmoor;

/// <summary>Shows bubbles of water or sparks of rage, rising at the end of a bar's fill.</summary>
sealed class BarBubbles : Component, IFrameHandler
{
    /// <summary>Each bubble's distance from the end of the fill, its size, and its duration.</summary>
    static readonly (float Behind, float Size, float Seconds)[] bubbles =
        [(4.5f, 2.4f, 1.1f), (8.5f, 3.4f, 1.7f), (13, 2, 0.9f), (18, 2.8f, 1.45f), (25, 1.8f, 1.25f)];

    const float Rise = 7, Sway = 0.7f;

    readonly Image[] images = new Image[bubbles.Length];

    public required WaterManager.Resource Kind { get; init; }

    protected override void OnCreate()
    {
        for (int i = 0; i < images.Length; i++)
        {
            images[i] = Object.AddIcon("ui/bubbles_" + Kind, TextAnchor.MiddleRight, 0, 0);
            images[i].Rect.SizeDelta = new Vector2(bubbles[i].Size);
        }

        OnFrame();
    }

    public void OnFrame()
    {
        float fillWidth = Object.Rect.SizeDelta.X;
        for (int i = 0; i < images.Length; i++)
        {
            var (behind, size, seconds) = bubbles[i];
            // The distance is added only to start each bubble at another time.
            float progress = (float)((Clock.Scaled / seconds + behind) % 1);
            float x = Sway * MathF.Sin(progress * MathF.Tau) - behind;
            images[i].Rect.AnchoredPosition = new Vector2(x, Rise * (progress - 0.5f));

            bool fitsIntoFill = behind + size < fillWidth;
            images[i].Color = Color.White.WithAlpha(fitsIntoFill ? MathF.Sin(progress * MathF.PI) : 0);
        }
    }
}
