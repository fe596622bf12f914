namespace Skelmoor;

/// <summary>Confetti of punched bus tickets, for good news.</summary>
public static class Confetti
{
    const int PieceCount = 44;
    const float RiseSeconds = 0.45f, FallSeconds = 1.5f;

    static readonly Color[] colors = [.. new[] { "ffd23f", "e8553d", "7fc243", "4aaed8", "f6ecd0" }.Select(Color.FromHex)];

    /// <summary>Throws confetti from the middle of the parent, even during a pause.</summary>
    public static void Burst(SceneObject parent)
    {
        SoundManager.TryPlayOn<SoundsCommon>(it => it.PlayPooh());

        for (int i = 0; i < PieceCount; i++)
        {
            var piece = parent.AddRect("confetti", TextAnchor.MiddleCenter, 0, 0, 8, 4.5f);
            var paper = piece.Object.Add(new ImageWithoutTexture { Color = colors[i % colors.Length], IsRaycastTarget = false });
            float height = GameRandom.GetFloat(40, 170);
            new Sequence().LinkedTo(piece.Object)
                .Append(piece.TweenAnchoredY(height, RiseSeconds).WithEase(Ease.OutCubic))
                .Append(piece.TweenAnchoredY(height - GameRandom.GetFloat(140, 240), FallSeconds).WithEase(Ease.InSine))
                .Join(paper.TweenAlpha(0, FallSeconds).WithEase(Ease.InCubic))
                .Insert(0, piece.TweenAnchoredX(GameRandom.GetFloat(-280, 280), RiseSeconds + FallSeconds).WithEase(Ease.OutQuart))
                .Insert(0, piece.Object.TweenAngle(GameRandom.GetFloat(-900, 900), RiseSeconds + FallSeconds))
                .On(TweenClock.Unscaled).OnComplete(piece.Object.Destroy);
        }
    }
}
