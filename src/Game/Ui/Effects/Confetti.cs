namespace Skelmoor;

/// <summary>Confetti of punched bus tickets, for good news.</summary>
public static class Confetti
{
    const int Pieces = 44;
    const float RiseSeconds = 0.45f, FallSeconds = 1.5f;

    static readonly Color[] colors = [.. new[] { "ffd23f", "e8553d", "7fc243", "4aaed8", "f6ecd0" }.Select(Color.FromHex)];

    /// <summary>Throws confetti from the middle of the parent, even during a pause.</summary>
    public static void Burst(SceneObject parent)
    {
        SoundManager.TryPlayOn<SoundsCommon>(static it => it.PlayPooh());
        for (int i = 0; i < Pieces; i++)
        {
            var piece = parent.AddRect("confetti", TextAnchor.MiddleCenter, 0, 0, 8, 4.5f);
            var paper = piece.Object.Add(new ImageWithoutTexture { Color = colors[i % colors.Length], CatchesPointer = false });
            float height = Between(40, 170);
            new Sequence().TiedTo(piece.Object)
                .Append(piece.TweenAnchoredY(height, RiseSeconds).Eased(Ease.OutCubic))
                .Append(piece.TweenAnchoredY(height - Between(140, 240), FallSeconds).Eased(Ease.InSine))
                .Join(paper.TweenAlpha(0, FallSeconds).Eased(Ease.InCubic))
                .Insert(0, piece.TweenAnchoredX(Between(-280, 280), RiseSeconds + FallSeconds).Eased(Ease.OutQuart))
                .Insert(0, piece.Object.TweenAngle(Between(-900, 900), RiseSeconds + FallSeconds))
                .On(TweenClock.Unscaled).OnComplete(piece.Object.Destroy);
        }
    }

    static float Between(float least, float most) => float.Lerp(least, most, Luck.Shared.NextSingle());
}
