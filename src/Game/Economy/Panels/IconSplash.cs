namespace Skelmoor;

/// <summary>Lets small copies of a picture jump out of it and fall, like coins from an overflowing tray.</summary>
public sealed class IconSplash : Component
{
    public const int MaxPieces = 7;

    const float Seconds = 0.6f, IntervalSeconds = 0.05f;

    /// <summary>The size of a piece, and the width and height of its flight, relative to the picture.</summary>
    const float PieceSize = 0.36f, FlightWidth = 1.25f, Height = 1.1f;

    public required Image Source { get; init; }

    public void Play(int pieceCount)
    {
        for (int i = 0; i < pieceCount; i++)
            Throw(i % 2 == 0 ? -1 : 1, i * IntervalSeconds);
    }

    /// <param name="side">-1 for left, 1 for right</param>
    void Throw(int side, float delay)
    {
        float size = Source.Rect.Size.Y;
        var piece = Object.AddRect("splash", TextAnchor.MiddleCenter, 0, 0, size * PieceSize, size * PieceSize).Object
            .Add(new Image { Sprite = Source.Sprite, PreservesAspect = true, IsRaycastTarget = false, Color = Color.Clear });

        float reach = side * size * FlightWidth * (0.4f + 0.6f * GameRandom.Shared.NextSingle());
        float height = size * Height * (0.7f + 0.3f * GameRandom.Shared.NextSingle());

        Tweener.FromTo(0, 1, Fly, Seconds).WithEase(Ease.Linear).WithDelay(delay).LinkedTo(piece.Object)
            .OnComplete(piece.Object.Destroy);

        void Fly(float progress)
        {
            // A parabola from 0 to 1 and back.
            float rise = 4 * progress * (1 - progress);
            piece.Rect.AnchoredPosition = new Vector2(reach * progress, height * rise);
            piece.Object.Angle = -side * 160 * progress;
            piece.Color = Color.White.WithAlpha(Math.Min(1, 4 * (1 - progress)));
        }
    }
}
