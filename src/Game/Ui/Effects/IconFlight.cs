namespace Skelmoor;

/// <summary>A small picture flies in a curve to the sign that counts it. The sign hops when it lands.</summary>
public static class IconFlight
{
    const float PopSeconds = 0.15f, PopScale = 1.3f;

    /// <param name="piece">is gone when it has landed</param>
    /// <param name="rises">it grows out of nothing before it leaves</param>
    public static void Fly(SceneObject piece, Rect goal, float seconds, float delay, Action landed, bool rises = false)
    {
        var flight = new Sequence();
        if (rises)
        {
            piece.Scale = Vector2.Zero;
            flight.Append(piece.TweenScale(1, PopSeconds));
        }
        var end = goal.ToWorld(new Vector2(0.5f));
        flight.Append(piece.TweenWorldX(end.X, seconds).Eased(Ease.InQuad))
            .Join(piece.TweenWorldY(end.Y, seconds).Eased(Ease.OutQuad))
            .After(delay).TiedTo(piece).OnComplete(() =>
            {
                piece.Destroy();
                goal.Object.Scale = new Vector2(PopScale);
                goal.Object.TweenScale(1, PopSeconds);
                landed();
            });
    }
}
